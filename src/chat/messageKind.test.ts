import { expect, it } from 'vitest'
import { messageKind, messagePreviewText } from './messageKind'

it.each([
  ['text', 'Сообщение', {}],
  ['text', 'Еду', { content: ' Еду ' }],
  ['text', 'Сообщение', { latitude: 0, longitude: 20.5 }],
  ['place', 'Геопозиция', { latitude: '54.7', longitude: 20.5, message_type: 'text' }],
  ['place', 'Геопозиция', { message_type: 'location' }],
  ['photo', 'Фото', { content: '  ', image_url: '/a.jpg' }],
  ['film', 'Видео', { video_url: '/a.mp4', image_url: '/a.jpg' }],
  ['voice', 'Голосовое сообщение', { message_type: 'voice' }],
  ['document', 'Файл', { document_url: '/a' }],
  ['document', 'Файл: счёт.pdf', { document_name: 'счёт.pdf' }],
  ['call', 'Голосовой звонок', { message_type: 'system', content: 'Голосовой звонок' }],
  ['call', 'Звонок', { message_type: 'system', metadata: { kind: 'call' } }],
  ['system', 'Заявка завершена', { message_type: 'system', content: 'Заявка завершена' }],
] as const)('%s: "%s"', (kind, preview, message) => {
  expect([messageKind(message), messagePreviewText(message)]).toEqual([kind, preview])
})
