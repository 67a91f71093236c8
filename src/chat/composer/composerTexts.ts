import { defineTexts } from '@/lib/texts'

export default defineTexts('chat', {
  message: ['Сообщение', 'Message'],
  send: ['Отправить сообщение', 'Send the message'],
  'actions.cancelReply': ['Отменить ответ', 'Cancel the answer'],
  'attachment.attachFile': ['Прикрепить файл', 'Attach a file'],
  'preview.photo': ['📷 Фото', '📷 Photo'],
  'preview.video': ['🎬 Видео', '🎬 Video'],
  'preview.voice': ['🎤 Голосовое', '🎤 Voice message'],

  'emoji.open': ['Открыть эмодзи', 'Open the emoji'],
  'emoji.title': ['Эмодзи', 'Emoji'],
  'quickPhrases.title': ['Быстрые фразы', 'Quick phrases'],
  'quickPhrases.recent': ['Недавние', 'Recent'],
  'quickPhrases.all': ['Все', 'All'],
})
