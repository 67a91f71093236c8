import { expect, it } from 'vitest'
import type { ChatMessage } from '@/server/device/chatMessages'
import { lastMessagePreview } from './lastMessagePreview'

const call = {
  kind: 'call',
  call_type: 'audio',
  caller_id: 'anna',
  outcome_status: 'not-connected',
  reason: 'busy',
}

it.each<[words: string, hasSign: boolean, message: ChatMessage]>([
  ['Еду', false, { content: ' Еду ' }],
  ['Вы: Еду', false, { content: 'Еду', user_id: 'anna' }],
  ['Вы: Фото', true, { image_url: '/a.jpg', sender: { id: 'anna' } }],
  ['Вот колесо', true, { image_url: '/a.jpg', content: 'Вот колесо' }],
  ['Видео', true, { video_url: '/a.mp4', content: 'Вот колесо' }],
  ['Голосовое сообщение', true, { voice_url: '/a.ogg' }],
  ['Счёт.pdf', true, { document_url: '/a', document_name: 'Счёт.pdf', content: 'Это много?' }],
  ['Документ', true, { document_url: '/a' }],
  ['Геопозиция', true, { message_type: 'location', content: '📍 Моя геолокация (±12м)' }],
  ['Голосовой звонок без ответа', true, { message_type: 'system', metadata: call, sender_id: 'anna' }],
  ['Заявка завершена', false, { message_type: 'system', content: 'Заявка завершена', sender_id: 'anna' }],
])('says "%s"', (text, hasSign, message) => {
  const preview = lastMessagePreview(message, 'anna')
  expect([preview.text, Boolean(preview.sign)]).toEqual([text, hasSign])
})

it.each<[words: string, message: ChatMessage]>([
  ['Вот колесо', { video_url: '/a.mp4', content: 'Вот колесо' }],
  ['Счёт.pdf', { document_url: '/a', document_name: 'Счёт.pdf' }],
  ['Геопозиция', { message_type: 'location', content: '📍 Моя геолокация (±12м)' }],
])('says "%s" where captions come first', (text, message) =>
  expect(lastMessagePreview(message, 'anna', { captions: true }).text).toBe(text),
)
