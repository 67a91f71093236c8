import { defineTexts } from '@/lib/texts'

export default defineTexts('chat.voiceTranscript', {
  action: ['Текст', 'Text'],
  pending: ['Расшифровываю…', 'Transcribing…'],
  show: ['Показать текст', 'Show the text'],
  empty: ['Речь не распознана', 'No speech was recognised'],
  tooLong: ['Слишком длинное сообщение для расшифровки', 'This message is too long to transcribe'],
  noAudio: ['Запись недоступна', 'The recording is not available'],
  rateLimited: ['Слишком много расшифровок, попробуйте позже', 'Too many transcriptions, try again later'],
  unavailable: ['Расшифровка временно недоступна', 'Transcription is unavailable at the moment'],
  failed: [
    'Не удалось расшифровать, попробуйте позже',
    'The message could not be transcribed, try again later',
  ],
})
