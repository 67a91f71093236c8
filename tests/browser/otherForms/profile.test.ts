import { press } from '../daySteps'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

test('a profile has all its lists and keeps what is changed, whichever way the service words its replies', async ({
  openAs,
  service,
}) => {
  await service.reset('demo')
  const { requests } = await service.state()
  const { id, agreed_amount } = requests.find(({ status }) => status === 'completed')!
  await take(service, 'anna', '/payments/sbp/create', { help_request_id: id, amount: agreed_amount })
  const event = { event_type: 'traffic_jam', latitude: 54.71, longitude: 20.51 }
  await take(service, 'anna', '/map-events', { ...event, description: 'Стоим', severity: 'medium' })
  await service.answerOtherwise()

  const anna = await openAs('anna', '/profile')
  for (const way of [/Мои заявки/, /Мои помощи/, /Мои чаты/]) {
    await expect(anna.getByRole('link', { name: way }).first()).toContainText(/\d/)
  }
  await expect(anna.locator('#profile-helpers')).toContainText('Игорь Мельников')
  await press(anna, 'Показать историю звонков')
  await expect(anna.getByText('3м 12с')).toBeVisible()
  await press(anna, 'Показать историю операций')
  await expect(anna.getByText('−800 ₽')).toBeVisible()

  await press(anna, 'Удалить событие «Пробка»')
  await press(anna, 'Удалить событие')
  await expect(anna.getByText('Событие удалено с карты')).toBeVisible()

  const sound = anna.getByRole('switch', { name: 'Звук уведомлений' })
  const calls = anna.getByRole('switch', { name: 'Разрешить входящие звонки' })
  await sound.click()
  await calls.click()
  await expect.poll(() => service.user('anna')).toMatchObject({ notify_sound: false, allow_calls: false })
  await anna.reload()
  await expect(sound).not.toBeChecked()
  await expect(calls).not.toBeChecked()
})

test('support gets each letter once, whichever way the service words its replies', async ({
  openAs,
  service,
}) => {
  await service.answerOtherwise()
  const anna = await openAs('anna', '/support?ticket=new')
  await anna.getByRole('radio', { name: 'Претензия' }).click()
  await anna.getByLabel('Коротко о сути').fill('Не приходит код')
  await anna.getByLabel('Что случилось').fill('Жду уже час')
  await press(anna, 'Отправить обращение')
  await anna.getByRole('link', { name: /Не приходит код/ }).click()
  await anna.getByLabel('Ваш ответ').fill('Нашла, спасибо')
  await press(anna, 'Отправить')
  await expect(anna.getByRole('listitem').filter({ hasText: 'Нашла, спасибо' })).toBeVisible()
  const { tickets, ticketMessages } = await service.state()
  expect([tickets.length, ticketMessages.length]).toEqual([1, 2])
})
