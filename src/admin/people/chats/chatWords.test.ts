import { expect, it } from 'vitest'
import { parseAdminMessagePage } from './chatReplies'
import { messageTime, moderationMessageLabel } from './chatWords'

const read = (message: object) =>
  parseAdminMessagePage(
    { messages: [{ id: 'm', ...message }], pagination: { total: 1, page: 1, pages: 1 } },
    1,
    50,
  ).rows[0]!

it.each([
  [{ content: ` ${'я'.repeat(90)} ` }, 'я'.repeat(90)],
  [{ content: '🚗'.repeat(91) }, `${'🚗'.repeat(87)}…`],
  [{ content: 'Ты\u202e где' }, 'Ты где'],
  [{ content: ' ', image_url: '/1', voice_url: '/2' }, '[Изображение]'],
  [{ video_url: '/1', document_url: '/2' }, '[Видео]'],
  [{ voice_url: '/1' }, '[Голосовое сообщение]'],
  [{ document_url: '/1', document_name: 'Памятка.pdf' }, '[Документ: Памятка.pdf]'],
  [{ document_url: '/1', latitude: 1, longitude: 2 }, '[Документ: файл]'],
  [{ latitude: '55.75', longitude: '37.61' }, '[Геопозиция]'],
  [{ latitude: 91, longitude: 37.61 }, '[Сообщение без текста]'],
])('%j is known as %s', (message, label) => expect(moderationMessageLabel(read(message))).toBe(label))

it.each([null, '', 'вчера'])('has no time of %j', created_at =>
  expect(messageTime(read({ created_at }))).toBe('Дата неизвестна'),
)
