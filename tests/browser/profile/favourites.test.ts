import { idOf } from '../../../local-service/demo'
import { chatOf } from '../chat/chatSteps'
import { connected } from '../connected'
import { expect, test } from '../fixtures'

test('a favourite helper is seen coming and going, written to, and removed once the service says so', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500|API request failed/)
  await service.reset('demo')
  const anna = await openAs('anna', '/favorites')
  const igorIs = (how: string) => anna.getByRole('link', { name: new RegExp(`Игорь Мельников.*${how}`) })
  await connected(service, 'anna')
  await openAs('igor', '/favorites')
  await expect(igorIs('онлайн')).toBeVisible()
  await service.emit('anna', 'friend_offline', { friendId: idOf('igor') })
  await expect(igorIs('офлайн')).toBeVisible()

  await anna.getByRole('button', { name: 'Написать: Игорь Мельников' }).click()
  await expect(anna).toHaveURL(`/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
  await anna.goBack()

  await service.fault({ method: 'DELETE', path: '/api/v1/users/*/favorite', status: 500 })
  await anna.getByRole('button', { name: 'Убрать из избранного: Игорь Мельников' }).click()
  const question = anna.getByRole('dialog', { name: 'Убрать из избранного?' })
  const remove = question.getByRole('button', { name: 'Убрать' })
  await remove.click()
  await expect(question).toContainText('Не удалось убрать помощника')
  await remove.click()
  await expect(question).toBeHidden()
  await expect(anna.getByRole('link', { name: 'Найти на карте' })).toBeFocused()
})
