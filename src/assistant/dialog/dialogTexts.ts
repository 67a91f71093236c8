import { defineTexts } from '@/lib/texts'

export default defineTexts('profile.assistant', {
  dialogTitle: ['Kivrel AI', 'Kivrel AI'],
  dialogThinking: ['Kivrel AI думает…', 'Kivrel AI is thinking…'],
  turnInputLabel: ['Вопрос AI-помощнику', 'Question to the AI assistant'],
  turnSend: ['Отправить независимый запрос', 'Send a question on its own'],
  turnStop: ['Остановить ответ', 'Stop the answer'],
})
