/*
 * Tests what the dashboard shows Anna about requests and helpers, and where its links and buttons
 * lead. Each test prepares people or requests in the local service before it opens the dashboard,
 * and then finds everything by role and name. Where failure or order matters, the service fails
 * chosen answers or holds them back until the test lets them go.
 */
import { idOf } from '../../../local-service/demo'
import { expect, test } from '../fixtures'
import { stopTime } from '../letPass'
import { askForHelp } from '../requestSteps'

test('the dashboard leads to who needs help, and to who could come', async ({ openAs, service }) => {
  const own = await askForHelp(service, 'anna')
  await service.change('users', idOf('igor'), { is_available_to_help: true, is_online: true })
  const home = await openAs('anna', '/dashboard')

  const requests = home.getByRole('region', { name: 'Активные заявки' })
  await expect(requests.getByRole('link', { name: /Сел аккумулятор.*ВАША/ })).toHaveAttribute(
    'href',
    `/responses/${own}`,
  )

  // The figure opens the list; a helper's card lies above it, and back closes one after the other.
  await home.getByRole('button', { name: /Готовы помочь/ }).click()
  const list = home.getByRole('dialog', { name: 'Готовы помочь' })
  await list.getByRole('button', { name: /^Игорь/ }).click()
  const card = home.getByRole('dialog', { name: 'Профиль помощника' })
  await expect(card).toBeVisible()
  await home.keyboard.press('Escape')
  await expect(card).toBeHidden()
  await expect(list).toBeVisible()

  await list.getByRole('button', { name: /^Игорь/ }).click()
  await card.getByRole('button', { name: 'Помощь' }).click()
  await expect(home).toHaveURL(`/create-request?helper_id=${idOf('igor')}`)
})

test('somebody without a name is no helper for that', async ({ openAs, service }) => {
  // A blank, not an empty text: a name of nothing but spaces has to count as none, both in the
  // list and in the heading of the profile.
  await service.change('users', idOf('olga'), { full_name: ' ' })
  const page = await openAs('anna', '/dashboard')
  await page.getByRole('button', { name: /Пользователей/ }).click()
  await page.getByRole('dialog').getByRole('link', { name: 'Пользователь' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Пользователь')
})

test('writing to a helper opens the chat, and without one their profile', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  await service.answerOtherwise()
  await service.change('users', idOf('igor'), { is_available_to_help: true, is_online: true })
  const home = await openAs('anna', '/dashboard')
  const write = home.getByRole('button', { name: /^Написать: Игорь/ })
  await write.click()
  await expect(home).toHaveURL(/\/direct-chat\/./)

  // Set only now, so that the first press still gets its chat. The same locator serves again after
  // going back, since it looks for the button anew at each use.
  await service.fault({ method: 'POST', path: '/api/v1/users/*/chat', status: 500 })
  await home.goBack()
  await write.click()
  await expect(home).toHaveURL(`/user/${idOf('igor')}`)
})

test('whoever chooses another screen after “Написать” comes there, and to no chat', async ({
  openAs,
  service,
}) => {
  await service.change('users', idOf('igor'), { is_available_to_help: true, is_online: true })
  const home = await openAs('anna', '/dashboard')
  const bringChat = await service.fault({ path: '/api/v1/users/*/chat', hold: true })
  // The script of the chats screen is held as well, so that the way there is still open when the
  // answer about the chat comes. Let go in this order, a late answer has its chance to lead
  // elsewhere, and must not take it.
  const bringScreen = await service.fault({ path: '/assets/MyChatsView-*.js', hold: true, times: 0 })
  await home.getByRole('button', { name: /^Написать: Игорь/ }).click()
  await home.getByRole('link', { name: 'Чаты', exact: true }).click()
  // Listening starts before the answer is let go, or it could pass unnoticed. finished() then
  // waits for its whole body.
  const answered = home.waitForResponse(/\/users\/.+\/chat/)
  await bringChat()
  await (await answered).finished()
  await bringScreen()
  await expect(home).toHaveURL('/my-chats')
})

test('helpers that can’t be loaded take nothing else along', async ({ openAs, service, allowErrors }) => {
  allowErrors(/500/)
  await askForHelp(service, 'igor')
  const mend = await service.fault({ path: '/api/v1/users/online-helpers', status: 500, times: 0 })
  const home = await openAs('anna', '/dashboard')
  const helpers = home.getByRole('region', { name: 'Готовы помочь' })
  const retry = helpers.getByRole('button', { name: /Повторить|ещё раз/i })
  await expect(retry).toBeVisible()
  // Igor's request has to show although the answer about helpers fails.
  await expect(home.getByRole('link', { name: /Сел аккумулятор/ })).toBeVisible()

  await service.change('users', idOf('igor'), { is_available_to_help: true, is_online: true })
  await mend()
  await retry.click()
  await expect(helpers.getByRole('button', { name: /^Игорь/ })).toBeVisible()
})

test('whoever comes moves no other helper, and whoever leaves none under a finger', async ({
  openAs,
  service,
}) => {
  // Puts last_seen so many minutes back: 2 minutes are 120,000 ms before now. Nobody is online
  // here, so the three differ only in availability and in that time.
  const set = (person: 'igor' | 'dmitry' | 'sergey', is_available_to_help: boolean, minutes: number) => {
    const last_seen = new Date(Date.now() - minutes * 60_000).toISOString()
    return service.change('users', idOf(person), { is_available_to_help, is_online: false, last_seen })
  }
  await set('dmitry', true, 1)
  await set('sergey', true, 2)
  await set('igor', false, 3)
  const home = await openAs('anna', '/dashboard', { asksOften: true })
  const rows = home.getByRole('region', { name: 'Готовы помочь' }).getByRole('listitem')
  await expect(rows).toContainText(['Дмитрий', 'Сергей'])

  // Seen just now, Igor is the most recent of the three, and yet he has to join at the end: Dmitry
  // and Sergey keep their places.
  await set('igor', true, 0)
  await expect(rows).toContainText(['Дмитрий', 'Сергей', 'Игорь'])
  // stopTime needs an installed clock. With time standing still, the short pause for presses can't
  // run out before the check has seen it; runFor(500) then lets it pass.
  await home.clock.install()
  await stopTime(home)
  await set('dmitry', false, 0)
  await expect(rows).toContainText(['Сергей', 'Игорь'])
  // Whoever was about to call Dmitry must not call Sergey, who has moved up.
  const call = home.getByRole('button', { name: /^Звонок: Сергей/ })
  await expect(call).toHaveCSS('pointer-events', 'none')
  await home.clock.runFor(500)
  await expect(call).toHaveCSS('pointer-events', 'auto')
})
