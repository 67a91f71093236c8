import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { askForHelp, findHelper, offerHelp, take, takeAsAdmin } from '../requestSteps'
import { signInAdmin } from '../signInAdmin'
import type { TestService } from '../service'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.713, longitude: 20.506, accuracy: 12 } })

const rows = (page: Page) => page.getByRole('row').filter({ has: page.getByRole('link') })
const editor = (page: Page) => page.getByRole('complementary', { name: 'Изменить заявку' })

async function open(page: Page, service: TestService, search = '') {
  await signInAdmin(page, service)
  await page.goto('/admin/requests')
  await page.getByLabel('Поиск').fill(search)
}

test('an operator finds a request among many, and changes nothing but what they have written @desktop', async ({
  page,
  service,
}) => {
  await service.reset('crowd')
  await open(page, service, 'Анна Соколова')
  await expect(rows(page)).toHaveCount(1)
  await page.getByLabel('Статус').selectOption('Активна')
  await expect(page.getByRole('heading', { name: 'Заявок не найдено' })).toBeVisible()
  await page.getByRole('button', { name: 'Сбросить' }).click()
  await expect(rows(page)).toHaveCount(50)
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await expect(page.getByText('Показаны 51–100 из 122')).toBeVisible()

  // As it is pasted from a letter.
  await page.getByLabel('Поиск').fill('Ольга\u00a0Литвин')
  await expect(rows(page)).toHaveCount(1)
  await rows(page).getByRole('link').click()
  await page.getByRole('complementary').getByRole('button', { name: 'Изменить' }).click()
  const save = editor(page).getByRole('button', { name: 'Сохранить' })
  await save.click()
  await expect(editor(page).getByRole('alert')).toHaveText('Нет изменений для сохранения.')
  const amount = editor(page).getByLabel('Цена заявки')
  await amount.fill('50')
  await save.click()
  await expect(amount).toBeFocused()
  await amount.fill('950.5')
  await amount.hover()
  await page.mouse.wheel(0, 100) // scrolls, and leaves the number alone

  const { id } = (await service.state()).requests.find(({ amount }) => amount === 700)!
  await service.change('requests', id, { description: 'Уже помогает сосед, нужен только провод.' })
  await save.click()
  await expect(editor(page)).toBeHidden()
  const details = page.getByRole('complementary', { name: 'Сел аккумулятор' })
  await expect(details).toContainText('950,50 ₽')
  await expect(details).toContainText('Уже помогает сосед')

  await details.getByRole('button', { name: 'Изменить' }).click()
  await amount.fill('800')
  await service.change('requests', id, { amount: 1000 })
  await save.click()
  await expect(editor(page).getByRole('alert')).toContainText('Данные заявки изменились')
  await expect(amount).toHaveValue('800')
  expect(await service.countReceived({ method: 'PUT' })).toBe(1)
})

test('whoever has offered help reads at once which price an operator has corrected', async ({
  openAs,
  service,
}) => {
  const requestId = await askForHelp(service, 'anna')
  await offerHelp(service, 'igor', requestId)
  const igor = await openAs('igor', '/my-responses')
  await connected(service, 'igor')
  await expect(igor.getByText('700 ₽')).toBeVisible()
  await takeAsAdmin(service, `/admin/requests/${requestId}`, { amount: 900 }, 'PUT')
  await expect(igor.getByText('900 ₽')).toBeVisible()
})

test('no request is deleted for which a helper has been chosen meanwhile', async ({ page, service }) => {
  await service.reset('crowd')
  await open(page, service, 'Ольга Литвин')
  await page.getByLabel('Статус').selectOption('Активна')
  await expect(rows(page)).toHaveCount(1)
  await page.getByRole('button', { name: /^Удалить заявку/ }).click()
  const dialog = page.getByRole('dialog', { name: 'Удалить заявку?' })
  const id = await dialog.getByRole('code').innerText()
  await dialog.getByRole('textbox').fill(id)
  await service.change('requests', id, { status: 'accepted' })
  await page.keyboard.press('Enter')
  await expect(page.getByText(/^Ничего не отправлено/)).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Заявок не найдено' })).toBeVisible()
  expect(await service.countReceived({ method: 'DELETE' })).toBe(0)
})

test('whoever waits and whoever drives hear at once that an operator has deleted the request', async ({
  page,
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/404|API request failed/)
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  const anna = await openAs('anna', `/my-requests?request=${requestId}`)
  const igor = await openAs('igor', `/chat/${requestId}`)
  await expect(anna.getByText('Помощник едет к вам')).toBeVisible()
  await expect(igor.getByRole('button', { name: 'Навигатор' })).toBeVisible()
  await connected(service, 'anna')
  await connected(service, 'igor')

  await open(page, service, requestId)
  await page.getByRole('button', { name: /^Удалить заявку/ }).click()
  const dialog = page.getByRole('dialog', { name: 'Удалить заявку?' })
  await dialog.getByRole('textbox').fill(`${requestId} `)
  await expect(dialog.getByRole('button', { name: 'Удалить заявку' })).toBeDisabled()
  await dialog.getByRole('textbox').fill(requestId)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Заявок не найдено' })).toBeVisible()

  for (const person of [anna, igor]) {
    await expect(person.getByText('Отменено администратором').first()).toBeVisible()
  }
  await expect(anna.getByRole('heading', { name: 'У вас пока нет заявок' })).toBeVisible()
  await expect(igor.getByText('Чат закрыт')).toBeVisible()

  // Their chat stays, wherever they come from.
  await igor.reload()
  await expect(igor.getByText('Чат закрыт')).toBeVisible()
  await anna.goto('/my-chats')
  await anna.getByRole('tab', { name: 'Заявки' }).click()
  await anna.getByRole('link', { name: /Игорь Мельников/ }).click()
  await expect(anna.getByText('Чат закрыт')).toBeVisible()
})
