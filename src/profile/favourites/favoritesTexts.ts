import { defineTexts } from '@/lib/texts'

export default defineTexts('favorites', {
  heading: ['Избранные помощники', 'Favourite helpers'],
  loadError: ['Не удалось загрузить избранных помощников', 'Your favourite helpers could not be loaded'],
  emptyTitle: ['Пока нет избранных помощников', 'No favourite helpers yet'],
  emptyBody: [
    'Отмечайте звездой тех, кто хорошо помог, и в следующий раз вы сразу их найдёте.',
    'Star the people who helped you well, and you’ll find them straight away next time.',
  ],
  findOnMap: ['Найти на карте', 'Find on map'],
  online: ['онлайн', 'online'],
  offline: ['офлайн', 'offline'],
  message: ['Написать', 'Message'],
  startingChat: ['Открываем чат', 'Opening the chat'],
  remove: ['Убрать из избранного', 'Remove from favourites'],
  removed: ['Помощник убран из избранного', 'Removed from your favourites'],
  chatError: ['Не удалось открыть чат', 'The chat could not be opened'],
  'removeDialog.eyebrow': ['Избранное', 'Favourites'],
  'removeDialog.title': ['Убрать из избранного?', 'Remove from your favourites?'],
  'removeDialog.description': [
    '{name} исчезнет из этого списка вместе с вашей заметкой. Переписка останется.',
    '{name} will disappear from this list, along with your note. Your conversation stays.',
  ],
  'removeDialog.confirm': ['Убрать', 'Remove'],
  'removeDialog.pending': ['Убираем…', 'Removing…'],
  'removeDialog.failed': [
    'Не удалось убрать помощника из избранного. Попробуйте ещё раз.',
    'The helper could not be removed. Please try again.',
  ],
})
