import { expect, test } from '../fixtures'
import { askForHelp } from '../requestSteps'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 54.71, longitude: 20.51, accuracy: 8 } })

test('Igor sends a request on the map to his friend, also after the line was cut', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(FAILED|NETWORK)/)
  await askForHelp(service, 'olga')
  const igor = await openAs('igor', '/map')
  await igor.getByRole('button', { name: /Нажмите, чтобы открыть/ }).press('Enter')
  await igor.getByRole('button', { name: 'Отправить' }).click()

  const dialog = igor.getByRole('dialog', { name: 'Поделиться заявкой' })
  const friend = dialog.getByRole('button', { name: 'Отправить заявку пользователю Анна Соколова' })
  await igor.route('**/share', route => route.abort())
  await friend.click()
  await expect(dialog).toContainText('Нет связи с сервером')
  await igor.unroute('**/share')
  await friend.click()
  await expect(igor.getByText('Пользователь Анна Соколова получил уведомление.')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('Anna calls the helpers nearby, and hears when that has failed', async ({ openAs, allowErrors }) => {
  allowErrors(/ERR_(FAILED|NETWORK)/)
  const anna = await openAs('anna', '/map')
  await anna.setViewportSize({ width: 1280, height: 800 })
  await anna.getByRole('button', { name: 'Уведомить помощников рядом' }).click()
  const dialog = anna.getByRole('dialog', { name: 'Позвать помощников рядом?' })
  const send = dialog.getByRole('button', { name: 'Отправить SOS' })
  await anna.route('**/sos', route => route.abort())
  await send.click()
  await expect(dialog).toContainText('Не удалось отправить SOS')
  await anna.unroute('**/sos')
  await send.click()
  await expect(anna.getByText('SOS отправлен', { exact: true })).toBeVisible()
  await expect(dialog).toBeHidden()
})
