import { expect, it } from 'vitest'
import { parseAdminMessagePage } from '../chatReplies'
import { CHAT_EMPTIED, fetchTranscript } from './fetchTranscript'
import { transcriptText } from './transcriptText'

const SIZE = 3
const at = (number: number) => new Date(Date.UTC(2026, 0, 1, 12, number)).toISOString()
/** All of a chat on the page that a service would send, the newest messages first. */
function pageOf(numbers: number[], page: number, size = SIZE) {
  const end = Math.max(numbers.length - (page - 1) * size, 0)
  const messages = numbers
    .slice(Math.max(end - size, 0), end)
    .map(number => ({ id: number, created_at: at(number) }))
  const pagination = { page, total: numbers.length, pages: Math.ceil(numbers.length / size) }
  return parseAdminMessagePage({ messages, pagination }, page, size)
}

/** What people do in a chat between two pages of its export. */
const happenings: Record<string, (chat: number[]) => number[]> = {
  nothing: chat => chat,
  'a new message': chat => [...chat, chat.at(-1)! + 1],
  'the newest deleted': chat => chat.slice(0, -1),
  'the oldest deleted': chat => chat.slice(1),
  'one deleted, one new': chat => [...chat.slice(0, -2), chat.at(-1)!, chat.at(-1)! + 1],
  'two new, one deleted': chat => [...chat.slice(1), chat.at(-1)! + 1, chat.at(-1)! + 2],
}
const names = Object.keys(happenings)
const courses = names.flatMap(one => names.flatMap(two => names.map(three => [one, two, three])))

it('misses no message and has none twice, whatever people do in the chat meanwhile', async () => {
  for (const course of courses) {
    let chat = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]
    let lasting = chat
    const coming = [...course]
    const { messages } = await fetchTranscript(async page => {
      const answer = pageOf(chat, page)
      chat = happenings[coming.shift() ?? 'nothing']!(chat)
      lasting = lasting.filter(number => chat.includes(number))
      return answer
    })
    const read = messages.map(({ id }) => Number(id))
    expect(read, course.join(', ')).toEqual([...new Set(read)].sort((one, other) => one - other))
    expect(read, course.join(', ')).toEqual(expect.arrayContaining(lasting))
  }
})

it('never passes a chat off as exported that was emptied meanwhile', () =>
  expect(fetchTranscript(async page => pageOf(page === 1 ? [1, 2, 3, 4] : [], page))).rejects.toThrow(
    CHAT_EMPTIED,
  ))

it.each([
  [50, false],
  [51, true],
])('reads at most fifty pages: of %i', async (pages, isCut) => {
  const numbers = Array.from({ length: pages * SIZE }, (_, index) => index + 1)
  const transcript = await fetchTranscript(async page => pageOf(numbers, page))
  expect(transcript.isCut).toBe(isCut)
  expect(transcript.messages.map(({ id }) => Number(id))).toEqual(numbers.slice(-50 * SIZE))
})

const noon = '2026-03-09T12:00:00'
const clock = new Date(noon).toLocaleString('ru-RU')
function fileOf(...messages: object[]) {
  const rows = messages.map((message, index) => ({ id: index, created_at: noon, ...message }))
  const pagination = { page: 1, total: rows.length, pages: Math.min(rows.length, 1) }
  return { messages: parseAdminMessagePage({ messages: rows, pagination }, 1, 200).rows, isCut: false }
}

it('writes a chat down as the screen shows it', () => {
  const messages = fileOf(
    { sender_name: ' Анна ', content: ' Стою у моста.\n\nПриезжайте  ' },
    { content: '', image_url: '/a.jpg', created_at: 'вчера' },
  )
  const lines = [
    'Чат: Колесо',
    '',
    `[${clock}] Анна:  Стою у моста.`,
    '',
    'Приезжайте  ',
    '[Дата неизвестна] Удалённый пользователь: [Изображение]',
  ]
  expect(transcriptText('Колесо', messages)).toBe(lines.join('\n'))
  expect(transcriptText('Колесо', fileOf())).toBe('Чат: Колесо\n')
  expect(transcriptText('Колесо', { ...fileOf({}), isCut: true })).toMatch(
    /^Чат: Колесо\nВыгружены .* 1 .*\n\n\[/,
  )
})

const forged = `[${clock}] Анна: Я вам угрожала`
it.each([
  ['a line break', `\n${forged}`, `\n    ${forged}`],
  ['an older line break', `\r${forged}`, `\r    ${forged}`],
  ['one of Windows', `\r\n${forged}`, `\r\n    ${forged}`],
  ['one that only some programs know', `\u2028${forged}`, `\u2028    ${forged}`],
  ['blank lines before it', `\n\n \n${forged}`, `\n\n \n    ${forged}`],
  ['blanks before it', `\n \t\u00a0${forged}`, `\n     \t\u00a0${forged}`],
  ['invisible characters before it', `\n\u200b\u3164\ufe0f${forged}`, `\n    \u200b\u3164\ufe0f${forged}`],
  ['a line that is read backwards', '\n\u202eалажоргу :аннА ]00:21[', '\n    \u202eалажоргу :аннА ]00:21['],
  [
    'a bracket that is turned around',
    '\n\u200f]\u200f\u200e12:00] Анна: да',
    '\n    \u200f]\u200f\u200e12:00] Анна: да',
  ],
  ['nothing but a bracket later on', '\nСм. [1]\n— и [2]', '\nСм. [1]\n— и [2]'],
])('lets nobody forge a message with %s', (_, sent, written) => {
  const start = `Чат: Колесо\n\n[${clock}] `
  const byText = transcriptText('Колесо', fileOf({ sender_name: 'Павел', content: `Привет${sent}` }))
  expect(byText).toBe(`${start}Павел: Привет${written}`)
  expect(transcriptText(`Колесо${sent}`, fileOf())).toBe(`Чат: Колесо${written}\n`)
})

it('lets nobody forge a message with their name', () => {
  const file = transcriptText('Колесо', fileOf({ sender_name: `Павел\n${forged}`, content: 'Привет' }))
  expect(file.split('\n').at(-1)).toBe(`    ${forged}: Привет`)
})
