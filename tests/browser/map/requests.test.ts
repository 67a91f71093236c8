import { expect, test } from '../fixtures'
import { askForHelp, take } from '../requestSteps'

test('who needs help appears on the map, and a card that is being read stays @desktop', async ({
  openAs,
  service,
}) => {
  const igor = await openAs('igor', '/map')
  const pins = igor.getByRole('button', { name: /Нажмите, чтобы открыть/ })
  await expect(igor.getByRole('button', { name: 'Приблизить' })).toBeVisible()
  const requestId = await askForHelp(service, 'anna')
  const card = igor.getByRole('region', { name: /Аккумулятор, 700\s₽/ })
  await pins.press('Enter')
  await expect(card).toBeFocused()
  await pins.press('Escape')
  await expect(card).toBeHidden()
  await pins.press('Enter')
  const respond = card.getByRole('button', { name: 'Подробнее и откликнуться' })
  await respond.focus()

  const flat = { problem_type: 'tire', description: 'Пробито колесо, запаски нет', amount: 1500 }
  const place = { latitude: 54.712, longitude: 20.512 }
  const { data: other } = await take(service, 'olga', '/help-requests', { ...flat, ...place })
  await expect(pins).toHaveCount(2)
  await expect(pins.last()).toHaveText(/1\s500\s₽/)
  await expect(respond).toBeFocused()

  await pins.last().focus()
  await take(service, 'olga', `/help-requests/${other.id}/cancel`, { reason: 'Уже помогли' })
  await expect(pins).toHaveCount(1)
  await expect(igor.locator('#osm-map'), 'from where the keyboard goes on').toBeFocused()

  // With the phone on its side, too, the way to help is there at one glance.
  await respond.press('Escape')
  await igor.setViewportSize({ width: 667, height: 375 })
  await pins.press('Enter')
  await expect(respond).toBeInViewport({ ratio: 1 })
  await respond.press('Enter')
  await expect(igor).toHaveURL(`/responses/${requestId}`)
})
