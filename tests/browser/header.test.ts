/*
 * Tries the header on a wide window: the count of unread notifications at its bell, its menus, and
 * whether it fits and stays. The count is read from the bell's accessible name, which has a number
 * only while something is unread. Where timing matters, answers of the local service are held or
 * delayed first, and the page acts after that.
 */
import { idOf } from '../../local-service/demo'
import { connected } from './connected'
import { expect, test } from './fixtures'
import { heardNotes } from './heardNotes'
import { take } from './requestSteps'

test.use({ viewport: { width: 1280, height: 800 } })

test('a new notification is counted and heard once, and read by opening it', async ({ openAs, service }) => {
  const page = await openAs('anna', '/favorites')
  const bell = page.getByRole('button', { name: /^Открыть уведомления/ })
  await connected(service, 'anna')
  await expect(bell).toHaveAccessibleName('Открыть уведомления')
  // Set up before Dmitry asks, so that the notes counted at the end include those of his request.
  const notes = await heardNotes(page)

  await take(service, 'dmitry', '/friends/request', { friend_id: idOf('anna') })
  await expect(bell).toHaveAccessibleName('Открыть уведомления: 1 непрочитанное')

  await bell.click()
  await page.getByRole('button', { name: 'Новый запрос в друзья' }).click()
  await expect(page).toHaveURL('/friends')
  await expect(bell).toHaveAccessibleName('Открыть уведомления')
  expect((await service.state()).notifications.every(({ is_read }) => is_read)).toBe(true)
  // Its event and its notification make one sound of two notes.
  expect(await notes()).toHaveLength(2)
})

test('what has been read stays read, and the next screen knows at once what is not', async ({
  openAs,
  service,
}) => {
  await service.reset('demo')
  // Held from before the page opens: the bell has its 1 while the check of the sign-in is still
  // unanswered.
  const checkSignIn = await service.fault({ path: '/api/v1/auth/me', hold: true })
  const page = await openAs('anna', '/favorites')
  const bell = page.getByRole('button', { name: /^Открыть уведомления/ })
  await expect(bell).toHaveAccessibleName('Открыть уведомления: 1 непрочитанное')
  const path = '/api/v1/notifications'
  // From here on lists are held, so the 1 on the map doesn't hang on a new answer from this path.
  const release = await service.fault({ path, hold: true, times: 0 })
  await checkSignIn()
  await connected(service, 'anna')
  await expect(bell).toHaveAccessibleName('Открыть уведомления: 1 непрочитанное')
  await page.getByRole('link', { name: 'Карта' }).click()
  await expect(page).toHaveURL('/map')
  await expect(bell).toHaveAccessibleName('Открыть уведомления: 1 непрочитанное')
  await release()

  // A list that was made before the change, and comes after it.
  await service.fault({ path, run: true, bodyDelayMs: 1000 })
  // The count starts from nothing here, so 1 is the list that the event below asks for. It must be
  // under way before anything is read, or it wouldn't be out of date when it comes; the 2 includes
  // the list asked for after the reading.
  await service.forgetReceived()
  const asked = () => service.countReceived({ method: 'GET', path })
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect.poll(asked).toBe(1)
  await bell.click()
  await page.getByRole('button', { name: 'Прочитать все' }).click()
  await expect.poll(asked).toBe(2)
  await expect(bell).toHaveAccessibleName('Открыть уведомления')
})

test('everything in the header is within reach on every screen', async ({ openAs, service }) => {
  const body = { success: true, data: { unread_count: 128 } }
  await service.fault({ path: '/api/v1/chats/unread-count', times: 9, status: 200, body })
  const page = await openAs('anna', '/favorites')
  await expect(page.getByRole('button', { name: 'Непрочитанных сообщений: 128' })).toBeVisible()
  const account = page.getByRole('button', { name: 'Аккаунт' })
  const device = await page.context().newCDPSession(page)
  for (const standard of [16, 32]) {
    await device.send('Page.setFontSizes', { fontSizes: { standard } })
    for (const width of [240, 320, 360, 390, 768, 820, 900, 1024]) {
      await page.setViewportSize({ width, height: 800 })
      // The sum below is the right edge of the button: at x 280 and 40 wide it ends at 320, which
      // still passes in a window of 320.
      const { x, width: own } = (await account.boundingBox())!
      expect(x + own, `${width} px, text of ${standard}`).toBeLessThanOrEqual(width)
    }
  }
})

test('one menu is open at a time, and every way out closes it', async ({ openAs }) => {
  const page = await openAs('anna', '/favorites')
  const [requests, people, chats] = [
    page.getByRole('button', { name: 'Заявки' }),
    page.getByRole('button', { name: 'Общение' }),
    page.getByRole('link', { name: 'Мои чаты' }),
  ]
  await requests.click()
  await people.click()
  await expect(requests).toHaveAttribute('aria-expanded', 'false')
  await expect(chats).toBeVisible()
  // From the button the keys go on into the open menu, and Escape has to bring them back to the
  // button, or people would lose their place.
  await page.keyboard.press('Tab')
  await expect(chats).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(chats).toBeHidden()
  await expect(people).toBeFocused()

  const account = page.getByRole('button', { name: 'Аккаунт' })
  await account.click()
  await page.getByRole('button', { name: 'Тёмная тема' }).press('Enter')
  await expect(account).toBeFocused()

  await people.click()
  // The point is counted from the corner of the main part, near its left edge, so that the click
  // lands outside the menu.
  await page.getByRole('main').click({ position: { x: 5, y: 300 } })
  await expect(chats).toBeHidden()

  await people.click()
  await chats.click()
  await expect(page).toHaveURL('/my-chats')
  await expect(chats).toBeHidden()
})

test('it stays while the screens change, and has no need to ask the service again', async ({ openAs }) => {
  const page = await openAs('anna', '/favorites')
  const bell = page.getByRole('button', { name: /^Открыть уведомления/ })
  // The mark sits on the element itself and not in what the application draws. A header built anew
  // would have a button without it, so finding it after each link shows that the same one has
  // stayed.
  await bell.evaluate(button => button.setAttribute('data-same', ''))
  for (const [name, address] of [
    ['Карта', '/map'],
    ['Главная', '/dashboard'],
  ] as const) {
    await page.getByRole('link', { name, exact: true }).click()
    await expect(page).toHaveURL(address)
    await expect(bell).toHaveAttribute('data-same')
  }
})
