import { idOf } from '../../../local-service/demo'
import { press } from '../daySteps'
import { expect, test } from '../fixtures'

test('people become friends, part and shut each other out also where the service words its replies differently', async ({
  openAs,
  service,
}) => {
  await service.answerOtherwise()
  const [anna, pavel] = [await openAs('anna', '/friends'), await openAs('pavel', '/friends')]
  const menu = anna.getByRole('button', { name: 'Открыть действия с пользователем Павел Жуков' })

  await press(anna, 'Добавить друга')
  await anna.getByRole('searchbox', { name: /по имени или телефону/ }).fill('пав')
  await press(anna, 'Добавить в друзья: Павел Жуков')
  await expect(anna.getByRole('dialog')).toContainText('Отправлено')
  await anna.keyboard.press('Escape')
  await pavel.getByRole('button', { name: 'Заявки в друзья' }).click()
  await press(pavel, 'Принять заявку от пользователя Анна Соколова')
  await expect(pavel.getByRole('link', { name: 'SOS: Анна Соколова' })).toBeVisible()

  await menu.click()
  await anna.getByRole('menuitem', { name: 'Статистика дружбы' }).click()
  await expect(anna.getByText('Всего взаимопомощей')).toBeVisible()
  await anna.keyboard.press('Escape')
  await menu.click()
  await anna.getByRole('menuitem', { name: 'Удалить из друзей' }).click()
  await press(anna, 'Удалить из друзей')
  await expect(anna.getByText('Пользователь удалён из друзей')).toBeVisible()
  await expect(menu).toBeHidden()

  await anna.goto(`/user/${idOf('pavel')}`)
  await press(anna, 'Заблокировать')
  await press(anna, 'Да, заблокировать')
  await expect(anna.getByRole('button', { name: 'Разблокировать' })).toBeVisible()
  await anna.goto('/friends')
  await anna.getByText('Заблокированные').click()
  await press(anna, 'Разблокировать: Павел Жуков')
  await expect(anna.getByText('Вы никого не заблокировали.')).toBeVisible()
})
