import { expect, test } from '../fixtures'
import { askForHelp } from '../requestSteps'

test('visitors see the live map, but not who needs help', async ({ page, service }) => {
  await askForHelp(service, 'anna')
  await page.goto('/#live-map')
  const section = page.locator('#live-map')
  const invitation = section.getByRole('link', { name: 'Войти' })
  const toggle = section.getByRole('button', { name: 'Переключить список заявок' })
  await toggle.click()
  await expect(invitation).toBeHidden()
  await expect(section.getByRole('button', { name: 'Приблизить' })).toBeVisible()
  await toggle.click()
  await invitation.click()
  await expect(page).toHaveURL('/login')
  expect(await service.countReceived({ path: '/api/v1/help-requests', method: 'GET' })).toBe(0)
})
