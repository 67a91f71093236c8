import { expect, test } from '../fixtures'
import { chatOf } from './chatSteps'

test('an outage leaves nothing out, and without the service the device shows what it has kept', async ({
  service,
  openAs,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_FAILED|API request failed/)
  await service.reset('demo')
  const path = `/direct-chat/${await chatOf(service, 'anna', 'olga')}`
  const [anna, olga] = await Promise.all([openAs('anna', path), openAs('olga', path)])
  await expect(anna.getByText('Наконец-то!')).toBeVisible()
  const olgaIsHere = anna.getByText('В сети в Kivrel')
  await expect(olgaIsHere).toBeAttached()

  // A browser that is set offline may not notice any more that its connection is cut.
  await service.sockets('refuse', 'anna', 'busy')
  await service.sockets('cut', 'anna')
  await expect(olgaIsHere).not.toBeAttached()
  await anna.context().setOffline(true)
  const field = olga.getByRole('textbox', { name: 'Сообщение' })
  for (const text of ['Выезжаю', 'Буду к восьми']) {
    await field.fill(text)
    await field.press('Enter')
    await expect(olga.getByRole('log').getByText(text)).toBeVisible()
  }
  await expect(anna.getByText('Не удалось загрузить сообщения')).not.toBeAttached()
  await service.sockets('accept', 'anna')
  await anna.context().setOffline(false)
  await expect(olgaIsHere).toBeAttached()
  await expect(anna.getByRole('log').getByText('Буду к восьми')).toBeVisible()
  await expect(anna.getByRole('log').getByText('Выезжаю')).toBeVisible()

  await anna.route('**/api/v1/**', route => route.abort())
  await anna.reload()
  await expect(anna.getByRole('log').getByText('Буду к восьми')).toBeVisible()
})
