import { defineTexts } from '@/lib/texts'

export default defineTexts('adminArticles', {
  title: ['Статьи', 'Articles'],
  heading: ['Управление статьями', 'Manage articles'],
  subtitle: [
    'Публикация новостей на сайте, в Telegram и ВКонтакте',
    'Publish news on the site, in Telegram and on VK',
  ],
  createNew: ['Новая статья', 'New article'],

  'list.untitled': ['Статья без заголовка', 'Untitled article'],
  'list.failed': ['Не удалось загрузить статьи', 'The articles could not be loaded'],
  'list.failedReason': [
    'Список статей недоступен. Проверьте соединение и повторите попытку.',
    'The list of articles is not available. Check your connection and try again.',
  ],
  'list.empty': ['Статей пока нет. Создайте первую.', 'There are no articles yet. Write the first one.'],
})
