import { defineTexts } from '@/lib/texts'

/** What a person has reported on the map. */
export default defineTexts('profile.events', {
  title: ['Мои события на карте', 'My events on the map'],
  loadError: ['Не удалось загрузить ваши события', 'Your events could not be loaded'],
  allExpired: [
    'Сейчас активных событий нет — прежние истекли',
    'No active events right now: the earlier ones have expired',
  ],
  reportedSummary: [
    'Вы сообщили о событиях: {count}. Каждое остаётся на карте ограниченное время и потом исчезает.',
    'Events you’ve reported: {count}. Each stays on the map for a limited time and then disappears.',
  ],
  empty: ['Вы ещё не добавили событий', 'You have not added any events yet'],
  emptyHint: [
    'Сообщайте о ДТП, пробках и других событиях на карте',
    'Report accidents, traffic jams and other events on the map',
  ],
  roadworks: ['Дорожные работы', 'Roadworks'],
  active: ['Активно', 'Active'],
  expired: ['Истекло', 'Expired'],
  confirmationsCount: ['Подтверждений: {count}', 'Confirmations: {count}'],
  tapToOpen: ['Нажмите, чтобы открыть на карте', 'Tap to open it on the map'],

  buttonLabel: ['Удалить событие «{event}»', 'Remove the event “{event}”'],
  'removeDialog.eyebrow': ['Событие на карте', 'Event on the map'],
  'removeDialog.title': ['Удалить событие?', 'Remove the event?'],
  'removeDialog.description': [
    'Событие «{name}» исчезнет с карты. Это действие нельзя отменить.',
    'The event “{name}” will disappear from the map. This can’t be undone.',
  ],
  'removeDialog.confirm': ['Удалить событие', 'Remove the event'],
  'removeDialog.pending': ['Удаляем событие…', 'Removing the event…'],
  removed: ['Событие удалено с карты', 'Event removed from the map'],
  'removeDialog.failed': [
    'Не удалось удалить событие. Проверьте соединение и попробуйте ещё раз.',
    'The event could not be removed. Check the connection and try again.',
  ],
})
