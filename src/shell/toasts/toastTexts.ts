import { defineTexts } from '@/lib/texts'

export default defineTexts('toast', {
  close: ['Закрыть уведомление', 'Close the notification'],
})
