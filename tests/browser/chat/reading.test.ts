import { expect, test } from '../fixtures'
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
