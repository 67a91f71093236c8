import { expect, test } from '../fixtures'
import { guidance } from '../map/mapSteps'
import { askForHelp, take } from '../requestSteps'

test('visitors see the live map, but not who needs help', async ({ page, service }) => {
  await askForHelp(service, 'anna')
  const accident = { event_type: 'accident', severity: 'medium', latitude: 54.71, longitude: 20.51 }
  await take(service, 'igor', '/map-events', accident)
  await page.goto('/#live-map')
  const section = page.locator('#live-map')
  const invitation = section.getByRole('link', { name: 'Войти' })
  const toggle = section.getByRole('button', { name: 'Переключить список заявок' })
  await section.getByRole('button', { name: 'ДТП' }).click()
  await page.getByRole('dialog', { name: 'ДТП' }).getByRole('button', { name: 'Закрыть' }).click()
  await expect(invitation).toBeVisible()
  await toggle.click()
  await expect(invitation).toBeHidden()
  await expect(section.getByRole('button', { name: 'Приблизить' })).toBeVisible()
  await toggle.click()
  await invitation.click()
  await expect(page).toHaveURL('/login')
  expect(await service.countReceived({ path: '/api/v1/help-requests', method: 'GET' })).toBe(0)
})

test('visitors who try the navigator there are guided as they drive', async ({ page, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 54.7098, longitude: 20.5165, accuracy: 8 })
  await page.goto('/')
  await page.getByRole('link', { name: 'Открыть живую карту' }).click()
  await page.locator('#osm-map').focus()
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Проложить маршрут' }).click()
  await page.getByRole('button', { name: 'Поехали!' }).click()
  await expect(guidance(page).getByText('Поверните направо, Каштановая улица')).toBeInViewport({ ratio: 1 })
  await expect(page.locator('#live-list')).toBeHidden()
  await context.setGeolocation({ latitude: 54.7098, longitude: 20.518, accuracy: 8 })
  await expect(guidance(page)).toContainText('51 м')

  // The window is theirs, however the phone is held and wherever the way back leads.
  await page.setViewportSize({ width: 844, height: 390 })
  await expect(guidance(page).getByRole('group', { name: 'Осталось' })).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('button', { name: 'Закрыть' })).toBeInViewport({ ratio: 1 })
  await page.goBack()
  await expect(page).toHaveURL('/')
  await page.setViewportSize({ width: 390, height: 844 })
  await expect(guidance(page).getByText('Поверните направо, Каштановая улица')).toBeInViewport({ ratio: 1 })

  // Afterwards they are where they began.
  await page.getByRole('button', { name: 'Закрыть' }).click()
  await page.getByRole('button', { name: 'Завершить' }).click()
  await expect(page.locator('#osm-map')).toBeInViewport({ ratio: 0.9 })
})
