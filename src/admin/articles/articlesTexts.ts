import { defineTexts } from '@/lib/texts'

export default defineTexts('adminArticles', {
  title: ['Статьи', 'Articles'],
  heading: ['Управление статьями', 'Manage articles'],
  subtitle: [
    'Публикация новостей на сайте, в Telegram и ВКонтакте',
    'Publish news on the site, in Telegram and on VK',
  ],
  createNew: ['Новая статья', 'New article'],

  'filters.label': ['Фильтр статей по статусу', 'Filter articles by status'],
  'filters.all': ['Все статьи', 'All articles'],
  'filters.draft': ['Черновики', 'Drafts'],
  'filters.published': ['Опубликованные', 'Published'],
  'filters.archived': ['Архив', 'Archive'],

  'list.untitled': ['Статья без заголовка', 'Untitled article'],
  'list.failed': ['Не удалось загрузить статьи', 'The articles could not be loaded'],
  'list.failedReason': [
    'Список статей недоступен. Проверьте соединение и повторите попытку.',
    'The list of articles is not available. Check your connection and try again.',
  ],
  'list.refreshFailed': [
    'Не удалось обновить список. Уже загруженные статьи сохранены.',
    'The list could not be refreshed. Articles that were already loaded are still here.',
  ],
  'list.empty': ['Статей пока нет. Создайте первую.', 'There are no articles yet. Write the first one.'],
  'list.noneFits': ['Таких статей нет', 'No matching articles'],
  'list.shown': ['Показано {shown} из {total}', 'Showing {shown} of {total}'],
  'list.loadMore': ['Показать ещё', 'Show more'],
  'list.loadingMore': ['Загружаем…', 'Loading…'],
  'list.coverAlt': ['Обложка статьи «{title}»', 'Cover of “{title}”'],
  'list.photoCount': ['Фото: {count}', 'Photos: {count}'],
  'list.views': ['Просмотров: {count}', 'Views: {count}'],

  'status.draft': ['Черновик', 'Draft'],
  'status.published': ['Опубликовано', 'Published'],
  'status.archived': ['В архиве', 'Archived'],
  'status.unknown': ['Статус неизвестен', 'Status unknown'],

  'actions.publish': ['Опубликовать', 'Publish'],
  'actions.republishTelegram': ['Повторно опубликовать в Telegram', 'Publish again in Telegram'],
  'actions.republishVk': ['Повторно опубликовать во ВКонтакте', 'Publish again on VK'],
  'actions.republishMax': ['Повторно опубликовать в MAX', 'Publish again in MAX'],
  'actions.editLabel': ['Редактировать статью «{title}»', 'Edit “{title}”'],
  'actions.deleteLabel': ['Удалить статью «{title}»', 'Delete “{title}”'],
})

/** What the rows say of the dialogs that they open. */
export const bindingTexts = defineTexts('adminEditorialBinding', {
  open: ['Связать с темой', 'Link to a topic'],
  saved: [
    'Тема и фото сохранены. Откройте новое превью Instagram.',
    'The topic and photo are saved. Open a new Instagram preview.',
  ],
})
export const instagramTexts = defineTexts('adminInstagram', {
  'preview.open': ['Предпросмотр Instagram', 'Instagram preview'],
})
