import { defineTexts } from '@/lib/texts'

export default defineTexts('news', {
  title: ['Новости и статьи', 'News and articles'],
  emptyFeed: ['Пока нет опубликованных новостей.', 'No news has been published yet.'],
  loadError: [
    'Не удалось загрузить новости. Попробуйте ещё раз.',
    'The news could not be loaded. Please try again.',
  ],
  refreshError: [
    'Не удалось обновить новости. Показаны последние загруженные публикации.',
    'The news could not be updated. These are the last articles loaded.',
  ],
  projectLife: ['Из жизни проекта', 'About the project'],
  empty: [
    'Пока нет объявлений. Скоро появятся новые новости проекта.',
    'No announcements yet. Project news will appear here soon.',
  ],
  openForDetails: ['Откройте новость для подробностей', 'Open it to read more'],
  hasVideo: ['Видео', 'Video'],
  today: ['Сегодня', 'Today'],
  yesterday: ['Вчера', 'Yesterday'],
  daysAgo: ['{count} дн. назад', '{count} days ago'],
  articleUnavailable: [
    'Статья недоступна или не удалось её загрузить. Попробуйте открыть ссылку ещё раз.',
    'The article isn’t available or could not be loaded. Try opening the link again.',
  ],
})
