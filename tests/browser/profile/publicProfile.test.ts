import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { askOften } from '../askOften'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { findHelper, take } from '../requestSteps'

const profileOf = (person: Parameters<typeof idOf>[0]) => `/user/${idOf(person)}`
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('two people become friends and part again, each in the other’s profile @desktop', async ({
  allowErrors,
  openAs,
  service,
}) => {
  allowErrors(/403/)
  const [sergey, igor] = [
    await openAs('sergey', profileOf('igor')),
    await openAs('igor', profileOf('sergey')),
  ]
  await expect(sergey.getByRole('heading', { level: 1 })).toHaveText('Игорь Мельников')
  await button(sergey, 'Добавить в друзья').click()
  await expect(button(sergey, 'Заявка отправлена')).toBeVisible()
  await connected(service, 'sergey')
  // To the service Igor is still there: a profile that comes after the news would say so.
  const letGo = await service.fault({ path: '/api/v1/users/*/public', hold: true, times: 0 })
  await service.emit('sergey', 'friend_offline', { friendId: idOf('igor') })
  await expect(sergey.getByText('был(а) только что')).toBeVisible()
  await letGo()
  await askOften(sergey)
  await sergey.reload()
  await expect(button(sergey, 'Заявка отправлена')).toBeVisible()

  await button(igor, 'Добавить в друзья').click()
  for (const page of [igor, sergey]) {
    await expect(button(page, 'В друзьях')).toBeVisible()
    await expect(page.getByRole('heading', { name: 'Ваша взаимопомощь' })).toBeVisible()
  }

  await button(igor, 'Заблокировать').click()
  await button(igor, 'Отмена').click()
  await expect(button(igor, 'В друзьях')).toBeVisible()
  await button(igor, 'Заблокировать').click()
  await button(igor, 'Да, заблокировать').click()
  await expect(button(igor, 'Разблокировать')).toBeVisible()
  await expect(button(igor, 'Написать')).toHaveCount(0)
  await expect(button(sergey, 'Добавить в друзья')).toBeVisible()
  await expect(sergey.getByRole('heading', { name: 'Ваша взаимопомощь' })).toHaveCount(0)
  await button(sergey, 'Написать').click()
  await expect(sergey.getByText('Сейчас вы не можете писать друг другу.')).toBeVisible()
  await button(sergey, 'Добавить в друзья').click()
  await expect(sergey.getByText('Сейчас вы не можете подружиться.')).toBeVisible()

  await button(igor, 'Разблокировать').click()
  await button(igor, 'Написать').click()
  await igor.waitForURL('**/direct-chat/*')
})

test('whoever blocks somebody on the way to them, or who waits for them, is told so first', async ({
  openAs,
  service,
}) => {
  const { requestId } = await findHelper(service)
  await take(service, 'igor', `/help-requests/${requestId}/start-route`)
  for (const [person, other, words, way] of [
    ['anna', 'igor', 'Помощник в пути', `/my-requests?request=${requestId}`],
    ['igor', 'anna', 'ждёт вашей помощи', `/chat/${requestId}`],
  ] as const) {
    const page = await openAs(person, profileOf(other))
    await button(page, 'Заблокировать').click()
    const question = page.getByRole('dialog')
    await expect(question).toContainText(words)
    await question.getByRole('link').click()
    await expect(page).toHaveURL(way)
  }
})

test('a favourite is kept although the reply was lost', async ({ openAs, service, allowErrors }) => {
  allowErrors(/Failed to load resource|ERR_/)
  const page = await openAs('anna', profileOf('igor'))
  await service.fault({ path: '/api/v1/users/*/favorite', run: true, cut: true })
  await button(page, 'Добавить в избранное').click()
  await expect(page.getByText('Не удалось изменить избранное.')).toBeVisible()
  await expect(button(page, 'В избранном')).toBeVisible()
  await button(page, 'В избранном').click()
  await expect(button(page, 'Добавить в избранное')).toBeVisible()
  expect((await service.state()).favourites).toEqual([])
})

test('a review leads to its author while the first profile still loads', async ({ openAs, service }) => {
  await service.reset('demo')
  const letPass = await service.fault({
    path: `/api/v1/users/${idOf('igor')}/is-favorite`,
    hold: true,
  })
  const page = await openAs('anna', profileOf('igor'))
  await button(page, 'Показать все (4)').click()
  await expect(page.getByRole('link', { name: 'Павел Жуков' })).toBeVisible()
  await page.getByRole('link', { name: 'Ольга Литвин' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ольга Литвин')
  await letPass()
  await expect(button(page, 'Добавить в избранное')).toBeVisible() // unlike Igor
  await button(page, 'Назад').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Игорь Мельников')
  await expect(button(page, 'В избранном')).toBeVisible()
})

test('what can’t be loaded takes nothing else away', async ({ openAs, service, allowErrors }) => {
  allowErrors(/Failed to load resource|API request failed/)
  const parts = ['ratings/user/*', 'users/*/is-favorite', 'friends/blocked', 'friends/requests/sent']
  const mends = await Promise.all(
    parts.map(part => service.fault({ path: `/api/v1/${part}`, status: 500, times: 99 })),
  )
  const page = await openAs('anna', profileOf('sergey'))
  await expect(button(page, 'Избранное недоступно')).toBeDisabled()
  await expect(button(page, 'Добавить в друзья')).toBeEnabled()
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить отзывы' })).toBeVisible()
  await expect(button(page, 'Заблокировать')).toHaveCount(0)

  await Promise.all(mends.map(mend => mend()))
  await button(page, 'Повторить проверку избранного').click()
  await expect(button(page, 'Добавить в избранное')).toBeEnabled()
  await button(page, 'Повторить').click()
  await expect(page.getByRole('heading', { name: 'Отзывы (0)' })).toBeVisible()
  await button(page, 'Написать').click()
  await page.waitForURL('**/direct-chat/*')
})

test('there may be nobody, or no service', async ({ openAs, service, allowErrors }) => {
  allowErrors(/Failed to load resource|API request failed/)
  const page = await openAs('anna', '/user/somebody')
  await expect(page.getByRole('heading', { name: 'Пользователь не найден' })).toBeVisible()
  await page.goto('/user/00000000-0000-4000-8000-000000000099')
  await expect(page.getByRole('heading', { name: 'Пользователь не найден' })).toBeVisible()

  await service.fault({ path: '/api/v1/users/*/public', status: 500 })
  await page.goto(profileOf('igor'))
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить профиль' })).toBeVisible()
  await button(page, 'Повторить').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Игорь Мельников')
})
