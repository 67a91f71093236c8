import { defineTexts } from '@/lib/texts'

export default defineTexts('chat.voiceTranscript', {
  action: ['Текст', 'Text'],
  pending: ['Расшифровываю…', 'Listening…'],
  show: ['Показать текст', 'Show the text'],
  empty: ['Речь не распознана', 'No speech was recognised'],
  tooLong: ['Слишком длинное сообщение для расшифровки', 'This message is too long to be turned into text'],
  noAudio: ['Запись недоступна', 'The recording is not available'],
  rateLimited: [
    'Слишком много расшифровок, попробуйте позже',
    'Too many messages have been turned into text, try again later',
  ],
  unavailable: ['Расшифровка временно недоступна', 'Messages can’t be turned into text at the moment'],
  failed: [
    'Не удалось расшифровать, попробуйте позже',
    'This could not be turned into text, try again later',
  ],
})
