import { expect, test } from '../fixtures'
import { findHelper, take } from '../requestSteps'

test.beforeEach(async ({ service, signIn, page }) => {
  await service.reset('demo')
  await signIn(page, 'anna')
})

test('members see what goes on, what they have done themselves, and what is offered @desktop', async ({
  page,
}) => {
  await page.goto('/dashboard')
  const main = page.getByRole('main')
  await expect(main.getByText(/^\s*6\s*Пользователей/)).toBeVisible()

  await main.getByRole('button', { name: 'Вам помогли' }).click()
  const figure = page.getByRole('dialog', { name: 'Получено помощей' })
  await expect(figure).toContainText('Вы получили помощь 1 раз')
  await page.keyboard.press('Escape')
  await expect(figure).toBeHidden()

  await main.getByRole('link', { name: 'АЗС «Маяк»' }).click()
  await expect(page).toHaveURL('/legal?section=about')
})

test('on the smallest phone, too, whoever waits sees at once that their helper is coming', async ({
  page,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  await page.setViewportSize({ width: 320, height: 568 })
  await page.goto('/dashboard')
  const coming = page.getByText('Помощник в пути')
  await expect(coming).toBeInViewport({ ratio: 1 })
  await coming.click()
  await expect(page).toHaveURL(`/chat/${requestId}`)
})

test('a help that ends counts at once, here and in the profile', async ({ page, service }) => {
  const { requestId } = await findHelper(service, 'anna', 'igor')
  const profile = await page.context().newPage()
  await Promise.all([page.goto('/dashboard'), profile.goto('/profile')])
  await expect(page.getByRole('button', { name: 'Вы помогли' })).toHaveText(/^\s*0/)
  await expect(profile.getByText('100 XP до «Опытный»')).toBeVisible()

  await take(service, 'igor', `/help-requests/${requestId}/complete`)
  await expect(page.getByRole('button', { name: 'Вы помогли' })).toHaveText(/^\s*1/)
  await expect(profile.getByText('80 XP до «Опытный»')).toBeVisible()
  await expect(profile.getByText(/^\s*20\s*XP$/)).toBeVisible()
})

test('a part that fails says so, and takes no other along', async ({ page, service, allowErrors }) => {
  allowErrors(/500/, /API request failed/)
  const mend = await service.fault({
    method: 'GET',
    path: '/api/v1/stats/public',
    times: 0,
    status: 500,
    body: { success: false },
  })
  await page.goto('/dashboard')
  const main = page.getByRole('main')
  await expect(main.getByText('—')).toHaveCount(4)
  await expect(main.getByRole('button', { name: 'Вам помогли' })).toBeEnabled()
  await expect(main.getByText('Шиномонтаж у площади Победы')).toBeVisible()

  await mend()
  await main.getByRole('button', { name: 'Повторить' }).click()
  await expect(main.getByText('—')).toHaveCount(0)
})

test('what is open stays open when the device learns late who has signed in', async ({ page, service }) => {
  await page.addInitScript(() => localStorage.removeItem('user'))
  const answer = await service.fault({ path: '/api/v1/auth/me', hold: true, times: 0 })
  await page.goto('/dashboard')
  await page.getByRole('button', { name: /Пользователей/ }).click()
  const members = page.getByRole('dialog', { name: 'Все пользователи' })
  await expect(members.getByText('Игорь Мельников')).toBeVisible()

  await answer()
  await expect(page.getByText('Вам помогли')).toBeVisible()
  await expect(members).toBeVisible()
})
