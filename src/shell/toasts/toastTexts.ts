import { defineTexts } from '@/lib/texts'

export default defineTexts('toast', {
  regionLabel: ['Уведомления', 'Notifications'],
  close: ['Закрыть уведомление', 'Close the notification'],
})
