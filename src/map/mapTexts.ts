import { defineTexts } from '@/lib/texts'

export default defineTexts('openRequests', {
  heading: ['Активные заявки', 'Open requests'],
  loadError: ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  empty: ['Сейчас никому не нужна помощь', 'Nobody needs help right now'],
  emptyText: ['Новые заявки появятся здесь сами.', 'New requests will appear here by themselves.'],
  share: ['Поделиться заявкой', 'Share the request'],
  shareText: [
    'Выберите друзей: они получат уведомление и смогут открыть эту заявку.',
    'Choose friends: they will be notified and can open this request.',
  ],
})
