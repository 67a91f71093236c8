import { connected } from './connected'
import { expect, test } from './fixtures'

test.use({ viewport: { width: 1280, height: 800 } })

test('a new notification is counted and heard once, and read by opening it', async ({ openAs, service }) => {
  const page = await openAs('anna', '/support')
  const bell = page.getByRole('button', { name: /^Открыть уведомления/ })
  await connected(service, 'anna')
  await expect(bell).toHaveAccessibleName('Открыть уведомления')
  // A first touch, without which browsers are silent.
  await page.getByRole('heading', { level: 1 }).click()
  const notes = await page.evaluateHandle(() => {
    const heard: number[] = []
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (when) {
      heard.push(this.frequency.value)
      start.call(this, when)
    }
    return heard
  })

  const { accessToken } = await service.session('dmitry')
  const anna = (await service.state()).users.find(({ email }) => email.startsWith('anna'))!
  await fetch(`${service.origin}/api/v1/friends/request`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${accessToken}`, 'Content-Type': 'application/json' },
    body: JSON.stringify({ friend_id: anna.id }),
  })
  await expect(bell).toHaveAccessibleName('Открыть уведомления: 1 непрочитанное')

  await bell.click()
  await page.getByRole('button', { name: 'Новый запрос в друзья' }).click()
  await expect(page).toHaveURL('/friends')
  await expect(bell).toHaveAccessibleName('Открыть уведомления')
  expect((await service.state()).notifications.every(({ is_read }) => is_read)).toBe(true)
  // Its event and its notification make one sound of two notes.
  expect(await notes.jsonValue()).toHaveLength(2)
})

test('one menu is open at a time, and every way out closes it', async ({ openAs }) => {
  const page = await openAs('anna', '/support')
  const [requests, people, chats] = [
    page.getByRole('button', { name: 'Заявки' }),
    page.getByRole('button', { name: 'Общение' }),
    page.getByRole('link', { name: 'Мои чаты' }),
  ]
  await requests.click()
  await people.click()
  await expect(requests).toHaveAttribute('aria-expanded', 'false')
  await expect(chats).toBeVisible()
  await page.keyboard.press('Tab')
  await expect(chats).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(chats).toBeHidden()
  await expect(people).toBeFocused()

  await page.keyboard.press('Enter')
  await page.getByRole('heading', { level: 1 }).click()
  await expect(chats).toBeHidden()

  await people.click()
  await chats.click()
  await expect(page).toHaveURL('/my-chats')
  await expect(chats).toBeHidden()
})
