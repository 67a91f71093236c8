import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogTitle: ['Kivrel AI', 'Kivrel AI'],
  dialogClose: ['Закрыть диалог AI-помощника', 'Close the talk with the AI assistant'],
  dialogThinking: ['Kivrel AI думает…', 'Kivrel AI is thinking…'],

  dialogCopy: ['Скопировать ответ', 'Copy the answer'],
  dialogCopied: ['Ответ скопирован', 'The answer is copied'],
  dialogCopyFailed: [
    'Не удалось скопировать. Выделите нужный текст и скопируйте его вручную.',
    'It could not be copied. Select the text you need and copy it yourself.',
  ],
  voiceReadAloud: ['🔊 Прочитать вслух', '🔊 Read aloud'],
  voiceStopReading: ['⏹ Остановить чтение', '⏹ Stop reading'],

  turnInputLabel: ['Вопрос AI-помощнику', 'Question to the AI assistant'],
  turnPlaceholder: ['Сообщение…', 'Message…'],
  turnSend: ['Отправить независимый запрос', 'Send a question on its own'],
  turnStop: ['Остановить ответ', 'Stop the answer'],
})
