import { defineTexts } from '@/lib/texts'

export default defineTexts('favorites', {
  heading: ['Избранные помощники', 'Favourite helpers'],
  loadError: ['Не удалось загрузить избранных помощников', 'Your favourite helpers could not be loaded'],
  emptyTitle: ['Пока нет избранных помощников', 'No favourite helpers yet'],
  emptyBody: [
    'Отмечайте звездой тех, кто хорошо помог, и в следующий раз вы сразу их найдёте.',
    'Star those who have helped you well, and next time you will find them at once.',
  ],
  findOnMap: ['Найти на карте', 'Find on the map'],
  online: ['онлайн', 'online'],
  offline: ['офлайн', 'offline'],
  message: ['Написать', 'Write'],
  startingChat: ['Открываем чат', 'Opening the chat'],
  remove: ['Убрать из избранного', 'Remove from favourites'],
  removed: ['Помощник убран из избранного', 'The helper is no longer among your favourites'],
  chatError: ['Не удалось открыть чат', 'The chat could not be opened'],
  'removeDialog.eyebrow': ['Избранное', 'Favourites'],
  'removeDialog.title': ['Убрать из избранного?', 'Remove from your favourites?'],
  'removeDialog.description': [
    '{name} исчезнет из этого списка вместе с вашей заметкой. Переписка останется.',
    '{name} will go from this list, with your note. Your conversation stays.',
  ],
  'removeDialog.confirm': ['Убрать', 'Remove'],
  'removeDialog.pending': ['Убираем…', 'Removing…'],
  'removeDialog.failed': [
    'Не удалось убрать помощника из избранного. Попробуйте ещё раз.',
    'The helper could not be removed. Please try again.',
  ],
})
