import { expect, test } from '../fixtures'
import { stopTime } from '../letPass'
import { chatOf } from './chatSteps'

test('what is read here shows there, and nothing counts as read that was only covered', async ({
  service,
  openAs,
}) => {
  await service.reset('demo')
  const path = `/direct-chat/${await chatOf(service, 'anna', 'olga')}`
  const [anna, olga] = await Promise.all([openAs('anna', path), openAs('olga', path)])
  await expect(anna.getByText('был(а) в этом чате только что')).toBeVisible()
  // From then on others hear of her typing.
  await expect(anna.getByText('В сети в Kivrel')).toBeVisible()

  await anna.getByRole('button', { name: 'Меню чата' }).click()
  const field = olga.getByRole('textbox', { name: 'Сообщение' })
  await field.pressSequentially('Выезжаю')
  await expect(anna.getByText('печатает...')).toBeVisible()
  await field.press('Enter')
  const sent = olga.getByRole('log').getByText('Выезжаю').locator('xpath=ancestor::*[@id][1]')
  await expect(sent.getByRole('img', { name: 'Доставлено' })).toBeVisible()
  await expect(sent.getByRole('img', { name: 'Прочитано' })).toBeHidden()

  await anna.keyboard.press('Escape')
  await expect(sent.getByRole('img', { name: 'Прочитано' })).toBeVisible()
})

test('whoever writes right after midnight reads that the words above are of yesterday', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/API request failed/)
  await service.reset('demo')
  const page = await openAs('anna', 'about:blank')
  await page.clock.install({ time: new Date().setHours(23, 58, 15) })
  await page.goto(`/direct-chat/${await chatOf(service, 'anna', 'olga')}`)
  // The service has a clock of its own.
  await service.fault({ method: 'POST', path: '/api/v1/chats/*/messages', hold: true, times: 0 })
  const words = page.getByRole('textbox', { name: 'Сообщение' })
  await words.fill('С наступающим!')
  await words.press('Enter')
  const log = page.getByRole('log')
  await expect(log).toContainText('С наступающим!')
  await stopTime(page)
  await page.clock.fastForward(await page.evaluate(() => new Date().setHours(24, 0, 1, 0) - Date.now()))
  await words.fill('С Новым годом!')
  await words.press('Enter')
  await expect
    .poll(async () => (await page.clock.runFor(50), log.innerText()))
    .toMatch(/Вчера[^]*С наступающим![^]*Сегодня[^]*С Новым годом!/)
})
