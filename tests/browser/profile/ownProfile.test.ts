import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'

const section = (page: Page, title: string) =>
  page.locator('section', { has: page.getByRole('heading', { level: 2, name: title }) })

test('what is there can be used while the rest is still on its way @desktop', async ({ openAs, service }) => {
  await service.reset('demo')
  // Browsers open six connections to a service at a time
  const paths = ['auth/me', 'friends', 'smart/favorites', 'chats/my']
  const letGo = await Promise.all(
    paths.map(path => service.fault({ method: 'GET', path: `/api/v1/${path}`, times: 0, hold: true })),
  )
  const page = await openAs('igor', '/profile')
  await expect(page.getByRole('heading', { name: 'Игорь Мельников' })).toBeVisible()
  await expect(section(page, 'Мои события на карте (1/10)')).toContainText('ДТП')
  await page.getByRole('link', { name: 'Аккаунт', exact: true }).click()
  await page.getByRole('button', { name: 'EN: switch to English' }).click()
  const friends = section(page, 'Friends')
  await expect(friends.locator('[aria-busy=true]')).toBeVisible()

  await Promise.all(letGo.map(end => end()))
  await expect(friends).toContainText('Анна Соколова')
})

test('a section that fails says so by itself, and loads again', async ({ openAs, service, allowErrors }) => {
  allowErrors(/500/)
  await service.reset('demo')
  const end = await service.fault({ method: 'GET', path: '/api/v1/friends', times: 0, status: 500, body: {} })
  const page = await openAs('anna', '/profile')
  await expect(section(page, 'Мои отзывы (1)')).toContainText('Игорь Мельников')
  const friends = section(page, 'Друзья')
  await expect(friends.getByRole('heading', { name: 'Не удалось загрузить друзей' })).toBeVisible()
  await end()
  await friends.getByRole('button', { name: 'Повторить' }).click()
  await expect(friends).toContainText('Ольга Литвин')
})

test('an event that is over already can still be removed', async ({ openAs, service, allowErrors }) => {
  allowErrors(/500|404/)
  await service.reset('demo')
  const page = await openAs('igor', '/profile')
  const removal = { method: 'DELETE', path: '/api/v1/map-events/*' } as const
  await service.fault({ ...removal, run: true, status: 500, body: {} })
  // Nobody tells the page that it has gone
  await service.sockets('refuse')
  await service.sockets('cut')
  await page.getByRole('button', { name: 'Удалить событие «ДТП»' }).click()
  const question = page.getByRole('dialog', { name: 'Удалить событие?' })
  await question.getByRole('button', { name: 'Удалить событие' }).click()
  await expect(question).toContainText('Не удалось удалить событие')
  await question.getByRole('button', { name: 'Удалить событие' }).click()
  await expect(question).toBeHidden()
  await expect(page.getByRole('heading', { name: 'Мои события на карте', exact: true })).toBeFocused()
  await expect(page.getByRole('heading', { name: 'прежние истекли' })).toBeVisible()
})

test('friends and favourite helpers are found and written to here, and go only after a question', async ({
  openAs,
  service,
}) => {
  await service.reset('demo')
  const page = await openAs('anna', '/profile?addFriend=true')
  await expect(page.getByRole('dialog', { name: 'Добавить друга' })).toBeVisible()
  await expect(page).toHaveURL('/profile')
  await page.keyboard.press('Escape')

  const favourites = section(page, 'Избранные помощники')
  const bin = favourites.getByRole('button', { name: 'Убрать из избранного: Игорь Мельников' })
  const question = page.getByRole('dialog', { name: 'Убрать из избранного?' })
  await bin.click()
  await question.getByRole('button', { name: 'Отмена' }).click()
  await expect(bin).toBeFocused()
  await expect(favourites, 'the note would go with them').toContainText('Быстро приехал, есть провода')
  await bin.click()
  await question.getByRole('button', { name: 'Убрать' }).click()
  await expect(favourites).toContainText('У вас пока нет избранных помощников.')
  await expect(favourites.getByRole('link', { name: 'Избранные помощники' })).toBeFocused()

  await page.getByRole('button', { name: 'Удалить Ольга Литвин из друзей' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить из друзей' }).click()
  await expect(page.getByRole('link', { name: 'Друзья (1)' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Удалить Игорь Мельников из друзей' })).toBeFocused()
  await section(page, 'Друзья (1)').getByRole('button', { name: 'Написать' }).click()
  await expect(page).toHaveURL(/direct-chat/)
})

test('the way to each part leads there and says where one is @desktop', async ({ openAs, service }) => {
  await service.reset('demo')
  const page = await openAs('igor', '/profile')
  const index = page.getByRole('navigation', { name: 'Разделы профиля' })
  const parts = [
    ['Верификация', 'Верификация'],
    ['Друзья', 'Друзья (1)'],
    ['События', 'Мои события на карте (1/10)'],
    ['Аккаунт', 'Аккаунт'],
  ] as const
  for (const [way, heading] of parts) {
    await index.getByRole('link', { name: way }).click()
    await expect(page.getByRole('heading', { level: 2, name: heading })).toBeInViewport({ ratio: 1 })
    await expect(index.locator('[aria-current]')).toContainText(way)
  }
})

test('an address leads to its part, which stays in sight while others load', async ({ openAs, service }) => {
  await service.reset('demo')
  const end = await service.fault({ method: 'GET', path: '/api/v1/smart/favorites', times: 0, hold: true })
  const page = await openAs('anna', '/profile#email-digest')
  const digest = page.locator('#email-digest')
  await expect(digest).toBeInViewport({ ratio: 1 })
  await end()
  await expect(page.getByText('Быстро приехал, есть провода')).toBeAttached()
  await expect(digest).toBeInViewport({ ratio: 1 })
})

test('who signs out is asked before, and is out at once', async ({ openAs, service }) => {
  const page = await openAs('anna', '/profile')
  await service.fault({ path: '/api/v1/auth/logout', hold: true })
  const signOut = page.locator('#profile-logout-action')
  await signOut.click()
  const question = page.getByRole('dialog', { name: 'Выйти из аккаунта?' })
  await question.getByRole('button', { name: 'Отмена' }).click()
  await expect(signOut).toBeFocused()
  await signOut.click()
  await question.getByRole('button', { name: 'Выйти' }).click()
  await expect(page).toHaveURL('/login')
})
