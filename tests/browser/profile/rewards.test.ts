import type { Page } from '@playwright/test'
import { settled } from '../connected'
import { expect, test } from '../fixtures'
import { askForHelp, take } from '../requestSteps'
import type { TestService } from '../service'

const rewards = '/api/v1/users/rewards'
const redeeming = { method: 'POST', path: `${rewards}/redeem` } as const

const rewardOf = (page: Page, name: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })
const press = (page: Page, reward: string, name: string) =>
  rewardOf(page, reward).getByRole('button', { name, exact: true }).click()
const balance = (page: Page) => page.getByRole('region', { name: 'Обменивайте баллы на Premium' })

/** Vera registers with this link and offers her help to Olga, who accepts it. */
async function helpForTheFirstTime(page: Page, service: TestService, link: string) {
  await page.goto(link)
  const newcomer = {
    'Ваше имя': 'Вера',
    Телефон: '89005551234',
    Email: 'vera@kivrel.example',
    Пароль: 'дорога2026',
  }
  for (const [name, text] of Object.entries(newcomer)) await page.getByLabel(name, { exact: true }).fill(text)
  await page.getByRole('switch').click()
  await page.getByRole('button', { name: 'Создать аккаунт' }).click()
  await expect(page).not.toHaveURL(/register/)

  const requestId = await askForHelp(service, 'olga')
  await page.goto(`/responses/${requestId}`)
  await page.getByLabel('Ваше сообщение автору заявки').fill('Рядом, провода с собой')
  await page.getByRole('button', { name: 'Откликнуться' }).click()
  await expect(page).toHaveURL('/my-responses')
  const { responses } = await service.state()
  await take(service, 'olga', `/responses/${responses.at(-1)!.id}/accept`)
  await take(service, 'olga', `/help-requests/${requestId}/complete`)
}

test('an invited friend helps, and the points are spent once though the reply is lost @desktop', async ({
  openAs,
  page: vera,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|API request failed/)
  const anna = await openAs('anna', '/invite')
  await expect(balance(anna)).toContainText('750 баллов')
  await expect(rewardOf(anna, 'Золотой Premium').getByRole('button')).toHaveText('Нужно ещё 750 баллов')
  const link = new URL((await anna.getByTitle(/register/).getAttribute('title'))!)

  await helpForTheFirstTime(vera, service, link.pathname + link.search)
  await expect(balance(anna)).toContainText('800 баллов')

  const otherTab = await anna.context().newPage()
  await otherTab.goto('/invite')
  const found = await service.fault({ ...redeeming, run: true, cut: true, times: 0 })
  await press(anna, 'Серебряный Premium', 'Активировать Premium')
  const askedAgain = anna.getByText('Результат не подтверждён')
  await expect(askedAgain).toBeVisible()
  await expect(balance(anna)).toContainText('100 баллов')
  const silverElsewhere = rewardOf(otherTab, 'Серебряный Premium').getByRole('button')
  await expect(silverElsewhere).toHaveText('Повторить безопасно')
  await found()
  await anna.evaluate("__appRouter.push('/profile')")
  await anna.goBack()
  await press(anna, 'Серебряный Premium', 'Повторить безопасно')
  await expect(anna.getByText('Серебряный Premium активирован на 30 дней')).toBeVisible()
  // Whoever obeyed it now would pay once more.
  await expect(askedAgain).toBeHidden()
  await expect(rewardOf(anna, 'Серебряный Premium').getByRole('button')).toHaveText('Нужно ещё 600 баллов')
  await expect(balance(anna)).toContainText('100 баллов')
  await expect(silverElsewhere).not.toHaveText('Повторить безопасно')
  expect((await service.state()).redemptions).toHaveLength(1)
})

test('nobody is asked any more for what another tab has done', async ({ openAs, service, allowErrors }) => {
  allowErrors(/ERR_|API request failed/)
  const page = await openAs('anna', '/invite')
  const found = await service.fault({ ...redeeming, run: true, cut: true, times: 0 })
  await press(page, 'Бронзовый Premium', 'Активировать Premium')
  const askedAgain = page.getByText('Результат не подтверждён')
  await expect(askedAgain).toBeVisible()
  await found()

  const otherTab = await page.context().newPage()
  await otherTab.goto('/invite')
  await press(otherTab, 'Бронзовый Premium', 'Повторить безопасно')
  // Here the next press would pay for another month.
  await expect(rewardOf(page, 'Бронзовый Premium').getByRole('button')).toHaveText('Активировать Premium')
  await expect(askedAgain).toBeHidden()
})

test('a second press and a key held down buy nothing more, and other devices know', async ({
  openAs,
  service,
}) => {
  const page = await openAs('anna', '/invite')
  const otherDevice = await openAs('anna', '/invite')
  await expect(balance(otherDevice)).toContainText('750 баллов')
  const button = rewardOf(page, 'Бронзовый Premium').getByRole('button')
  await button.focus()
  // By the clock of the page: on a busy machine a press from here may come when the first is long done.
  await button.evaluate((element: HTMLElement) => {
    const pressedAgain = new Promise<void>(done => {
      const pressAgain = () => setTimeout(() => done(element.click()), 200)
      element.addEventListener('click', pressAgain, { once: true })
    })
    Object.assign(window, { pressedAgain })
  })
  await page.keyboard.down('Enter')
  await page.evaluate('pressedAgain')
  await expect(page.getByText('Бронзовый Premium активирован на 30 дней')).toBeVisible()
  await expect(button).toHaveText('Активировать Premium')
  await page.keyboard.down('Enter')
  await expect(button).toHaveText('Активировать Premium')
  await expect(balance(page)).toContainText('450 баллов')
  // There, too, the next press would pay for another month.
  await expect(balance(otherDevice)).toContainText('450 баллов')
  expect((await service.state()).redemptions).toHaveLength(1)
})

test('without a safe place for its key nothing is sent', async ({ openAs, service }) => {
  const page = await openAs('anna', '/invite')
  await page.evaluate(() => {
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = function (key, text) {
      if (key.includes('redemption')) throw new DOMException('', 'QuotaExceededError')
      setItem.call(this, key, text)
    }
  })
  await press(page, 'Бронзовый Premium', 'Активировать Premium')
  await expect(page.getByText('Безопасная активация недоступна')).toBeVisible()
  await expect(rewardOf(page, 'Бронзовый Premium').getByRole('button')).toHaveText('Активировать Premium')
  expect(await service.countReceived(redeeming)).toBe(0)
})

test('a refusal is told, and what was confirmed stays until the service answers again', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/409|500|API request failed/)
  const page = await openAs('anna', '/invite')
  await expect(balance(page)).toContainText('750 баллов')
  await settled(service, rewards)

  const repair = await service.fault({ path: rewards, status: 500, body: { success: false }, times: 0 })
  // On another device.
  const elsewhere = { rewardId: 'silver_30d', idempotencyKey: 'another-device' }
  await take(service, 'anna', '/users/rewards/redeem', elsewhere)
  await press(page, 'Бронзовый Premium', 'Активировать Premium')
  await expect(page.getByText('Эта награда не повышает ваш текущий уровень Premium.')).toBeVisible()
  await expect(page.getByText('Ниже сохранён последний подтверждённый снимок.')).toBeVisible()
  await expect(balance(page)).toContainText('750 баллов')

  const again = page.getByRole('button', { name: 'Повторить', exact: true })
  // What is still on its way would succeed by itself.
  await expect(again).not.toHaveAttribute('aria-busy')
  await repair()
  await again.click()
  await expect(balance(page)).toContainText(/(?<!\d)50 баллов/)
  await expect(rewardOf(page, 'Бронзовый Premium').getByRole('button')).toHaveText(
    'У вас уже более высокий уровень',
  )

  // Whose sign-in has ended sees nothing of it any more.
  await service.tokens('end', 'anna')
  allowErrors(/401/)
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(page).toHaveURL(/\/login/)
  await expect(balance(page)).toHaveCount(0)
})
