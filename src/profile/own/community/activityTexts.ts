import { defineTexts } from '@/lib/texts'

/** The newest requests of a person. */
export default defineTexts('profile.activity', {
  title: ['История активности', 'Recent activity'],
  empty: ['Пока нет активности', 'No activity yet'],
  request: ['Заявка', 'Request'],
  requestNumber: ['Заявка #{id}', 'Request #{id}'],
  timeAgo: ['{duration} назад', '{duration} ago'],
})
