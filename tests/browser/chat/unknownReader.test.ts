import { expect, test } from '../fixtures'

const chats = ['/city-chats', '/global-chat', '/direct-chat/any']

test('no chat is an empty page while nobody knows who reads it, and it opens once the service does', async ({
  page,
  signIn,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_FAILED|status of|API request failed|socket/i)
  await service.reset('demo')
  await signIn(page, 'anna')
  const api = `${service.origin}/api/**`
  await page.route(api, route => route.abort())
  await page.goto('/legal')
  await page.evaluate(() => localStorage.removeItem('user'))
  await page.goto('/global-chat')
  await expect(page.getByRole('heading', { name: 'Не удалось подключиться к общему чату' })).toBeVisible()

  await page.evaluate(() => localStorage.removeItem('token'))
  for (const path of chats) {
    await page.goto(path)
    await expect(page.getByRole('heading', { name: 'Требуется авторизация' })).toBeVisible()
  }
  await page.goto('/global-chat')
  await page.getByRole('link', { name: 'Войти' }).click()
  await expect(page.getByLabel('Пароль', { exact: true })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Повторить' })).toBeVisible()
  await page.unroute(api)
  await expect(page.getByRole('log')).toContainText('Всем ровной дороги!')
})
