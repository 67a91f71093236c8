/*
 * Tests chat moderation from the list to the single chat, with its deletions, paging, export and
 * display of what people have sent. `prepare` rewrites the last message of a known chat and
 * `openChat` reaches that chat through the list; other tests use the data set with long lists
 * instead. Where deletions are tested, pages of both people stay open beside the moderator's and
 * must follow without a reload.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const wheel = 'Пробила колесо'

/** The chat of Anna and Igor about her wheel, where her last words are these. */
async function prepare(service: TestService, last: object) {
  await service.reset('demo')
  const { chats, messages } = await service.state()
  const chat = chats.find(
    ({ help_request_id, members }) => help_request_id && members.includes(idOf('igor')),
  )!
  // The newest message is altered in place, so the number and order of messages stay as they were.
  // `last` is spread after the defaults and can override them.
  const message = messages.findLast(({ chat_id }) => chat_id === chat.id)!
  await service.change('messages', message.id, { message_type: 'text', metadata: null, ...last })
  return chat.id
}

/**
 * Goes through the list rather than straight to the chat's address, so that the list lies one step
 * back in the browser history; the deletion test relies on that.
 */
async function openChat(page: Page, service: TestService) {
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/chats-moderation')
  await page.getByRole('link', { name: wheel }).click()
}

test('what a moderator deletes vanishes before the eyes of both people', async ({
  page,
  openAs,
  service,
}) => {
  const chatId = await prepare(service, { content: 'Чтоб ты сам застрял!' })
  const anna = await openAs('anna', `/direct-chat/${chatId}`)
  const igor = await openAs('igor', '/my-chats')
  await igor.getByRole('tab', { name: /^Заявки/ }).click()
  await igor.getByRole('button', { name: /^Архив/ }).click()
  // Found by the person's name, because the message quoted in the row changes during the test.
  const row = igor.getByRole('tabpanel').locator('.row', { hasText: 'Анна Соколова' })
  await expect(row).toContainText('Чтоб ты сам застрял!')
  await expect(row.getByLabel(/^Непрочитанн/)).toHaveText('1')
  const talk = anna.getByRole('log')
  await expect(talk).toContainText('Чтоб ты сам застрял!')
  // Neither page is reloaded later, so both must be connected before the moderator deletes
  // anything.
  await connected(service, 'anna')
  await connected(service, 'igor')

  await openChat(page, service)
  const detail = page.getByRole('complementary', { name: wheel })
  // Button names match by part, so several messages of one person can fit; `last()` takes the
  // newest. Waiting until the dialog has gone keeps the next step from starting behind it.
  const act = async (button: string, dialog: string, confirm: string) => {
    await detail.getByRole('button', { name: button }).last().click()
    await page.getByRole('dialog', { name: dialog }).getByRole('button', { name: confirm }).click()
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  await act('Удалить сообщение пользователя Анна', 'Удалить сообщение?', 'Удалить сообщение')
  await expect(talk).not.toContainText('Чтоб ты сам застрял!')
  // With its last message gone, the row falls back to the one before, and the unread mark of 1
  // goes with the message it counted.
  await expect(row).toContainText('Спасибо огромное!')
  await expect(row.getByLabel(/^Непрочитанн/)).toBeHidden()

  await act('Очистить сообщения', 'Очистить все сообщения?', 'Очистить сообщения')
  await expect(anna.getByText('Спасибо огромное!')).toBeHidden()
  await expect(detail).toContainText('В этом чате нет сообщений')

  // The list must show the new count on the way back; going forward then reopens the chat for its
  // own deletion.
  await page.goBack()
  await expect(page.getByRole('row', { name: wheel })).toContainText('Сообщений: 0')
  await page.goForward()
  await act('Удалить чат', 'Удалить весь чат?', 'Удалить чат')
  // One person is looking at the chat and is led away with an explanation; the other has only the
  // list open and just loses the row.
  await expect(anna).toHaveURL(/\/my-chats$/)
  await expect(anna.getByText('Этого чата больше нет')).toBeVisible()
  await expect(row).toBeHidden()
  await expect(detail).toBeHidden()
  await expect(page.getByRole('link', { name: wheel })).toBeHidden()
  await expect(page).toHaveURL(/\/admin\/chats-moderation$/)
})

test('a long chat opens with its newest messages, and the way back leads to what was said before', async ({
  page,
  service,
}) => {
  await service.reset('crowd')
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/chats-moderation')
  await page.getByRole('link', { name: 'Сообщений: 450' }).click()
  const detail = page.getByRole('complementary')
  const messages = detail.getByRole('listitem')
  // At 50 to a page, 450 messages end with 401–450. The newest page comes first, so there is
  // nothing further forward and the way back leads to 351–400.
  await expect(detail).toContainText('Показаны 401–450 из 450')
  await expect(messages.last()).toContainText('450.')
  await expect(detail.getByRole('button', { name: 'Вперёд' })).toBeDisabled()
  await detail.getByRole('button', { name: 'Назад' }).click()
  await expect(detail).toContainText('Показаны 351–400 из 450')
  await expect(messages.last()).toContainText('400.')
  // Message 400 adjoins 401, which was at the top a moment ago, so reading goes on from the end of
  // the older page.
  await expect(messages.last()).toBeInViewport()

  // Whoever deletes one after another stays where they are.
  const deletionOf = (text: string) =>
    messages.filter({ hasText: text }).getByRole('button', { name: /^Удалить/ })
  // The focused button disappears together with message 381. Focus is expected on the button of
  // 382, not lost to the top of the page.
  await deletionOf('381.').press('Enter')
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить сообщение' }).click()
  await expect(deletionOf('381.')).toBeHidden()
  await expect(deletionOf('382.')).toBeFocused()
})

test('a chat from further down the list keeps its name on every way back, and in its file', async ({
  page,
  service,
}) => {
  await service.reset('crowd')
  await signInAdmin(page, service, 'nina')
  await page.goto('/admin/chats-moderation')
  // Looked up at each use: it means the last chat of whichever page is showing. The title may
  // therefore be read only once the second page is visible.
  const chat = page.getByRole('link', { name: /Сообщений/ }).last()
  await expect(page.getByText('Показаны 1–20')).toBeVisible()
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await expect(page.getByText('Показаны 21–')).toBeVisible()
  const title = (await chat.locator('strong').textContent())!
  await chat.click()
  const detail = page.getByRole('complementary', { name: title })
  await expect(detail).toBeVisible()

  await page.goto('/admin/reports')
  await page.goBack()
  await expect(detail).toBeVisible()

  await page.goBack()
  await expect(page.getByText('Показаны 21–')).toBeVisible()
  // The list now shows 1–20, without the chat. Going forward still works only if paging adds no
  // history entry, since a new entry would discard those ahead; the chat must then find its name
  // without help from the rows on screen.
  await page.getByRole('button', { name: 'Назад' }).click()
  await expect(page.getByText('Показаны 1–20')).toBeVisible()
  await page.goForward()
  await expect(detail).toBeVisible()
  const downloading = page.waitForEvent('download')
  await detail.getByRole('button', { name: 'Экспортировать' }).click()
  expect(await readFile(await (await downloading).path(), 'utf8')).toContain(title)
})

test('what people have sent does nothing in a moderator’s session', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/404/) // addresses that have become paths of our own
  // Each field gets a path of its own, so an entry in `left` tells which field has caused it.
  const call = (path: string) => `fetch('https://elsewhere.example/${path}')`
  await prepare(service, {
    content: `<img src=x onerror="${call('text')}">`,
    image_url: 'https://elsewhere.example/picture.png',
    video_url: `data:text/html,<script>${call('film')}</script>`,
    voice_url: '//elsewhere.example/voice.ogg',
    document_url: `javascript:${call('document')}`,
    document_name: 'Памятка\u202efdp.exe',
  })
  const left: string[] = []
  // Listening starts before the chat is opened, so requests made while it loads count too. Only
  // foreign requests are recorded, but popups are recorded whatever their address, hence the
  // filter at the end.
  page.on('request', request => request.url().startsWith(service.origin) || left.push(request.url()))
  page.on('popup', popup => left.push(popup.url()))

  await openChat(page, service)
  const message = page.getByRole('listitem').filter({ hasText: '<img src=x' })
  // The picture's address has to appear as plain text, while the final check makes sure that it
  // was not requested.
  await expect(message).toContainText('https://elsewhere.example/picture.png')
  const address = page.url()
  // The stored name contains U+202E, which reverses the display of what follows: "fdp.exe" would
  // read as "exe.pdf". The name must be shown without that character, so that the real ending is
  // visible.
  const link = message.getByRole('link', { name: 'Памяткаfdp.exe' })
  await link.click()
  // A middle click would open a new tab, which the popup listener sees; the plain click is covered
  // by comparing the page's address.
  await link.click({ button: 'middle' })
  await message.getByRole('button', { name: /^Удалить/ }).click()
  // The dialog quotes the message, a second place where its markup must stay text.
  await expect(page.getByRole('dialog')).toContainText('Сообщение «<img src=x')
  expect(page.url()).toBe(address)
  expect(left.filter(url => !url.startsWith(service.origin))).toEqual([])
})
