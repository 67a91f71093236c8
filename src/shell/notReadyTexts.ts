import { defineTexts } from '@/lib/texts'

export default defineTexts('notReady', {
  heading: ['Этот раздел ещё не готов', 'This section isn’t ready yet'],
  body: ['Мы его ещё строим. Загляните сюда позже.', 'We are still building it. Please come back later.'],
})
