import { defineTexts } from '@/lib/texts'
import { soberDriver, type ProblemType } from '@/shell/problemNames'

/** In the order in which people choose from them. */
export const filters = {
  all: ['Все', 'All'],
  battery: ['Батарея', 'Battery'],
  fuel: ['Топливо', 'Fuel'],
  tire: ['Колесо', 'Tyre'],
  towing: ['Эвакуатор', 'Towing'],
  road_conflict: ['Конфликт', 'Conflict'],
  sober_driver: soberDriver,
  other: ['Другое', 'Something else'],
} as const satisfies Record<ProblemType | 'all', unknown>
export const filterTexts = defineTexts('liveMap.filter', filters)

export default defineTexts('liveMap', {
  title: ['Живая карта помощи', 'Help, live on the map'],
  body: [
    'Заявки и помощники появляются на карте в реальном времени — по всей России.',
    'Requests and helpers appear on the map as it happens, all over Russia.',
  ],
  hint: [
    'Когда кто-то просит помощь, карта сама приближается к нему.',
    'When somebody asks for help, the map zooms in on them automatically.',
  ],

  requests: ['Активные заявки', 'Open requests'],
  toggleList: ['Переключить список заявок', 'Show or hide the list of requests'],
  private: ['Детали доступны после входа', 'Sign in to see the details'],
  signInTitle: ['Войдите, чтобы увидеть активные заявки', 'Sign in to see open requests'],
  signInHint: [
    'Точные заявки и их местоположение доступны только участникам.',
    'Only members can see the exact requests and where they are.',
  ],

  nearby: ['Рядом с вами: {count}', 'Near you: {count}'],
  loadError: ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  empty: ['Активных заявок рядом нет', 'No open requests nearby'],
  emptyHint: [
    'Как только кто-то поблизости попросит помощь, заявка появится здесь.',
    'As soon as somebody nearby asks for help, you will see it here.',
  ],
  filter: ['Вид помощи', 'Kind of help'],

  needsHelp: ['Требуется помощь', 'Needs help'],
  description: ['Описание', 'Description'],
  reward: ['Вознаграждение', 'Reward'],
  distance: ['Расстояние', 'Distance'],
  respond: ['Откликнуться', 'Offer help'],
  yours: ['Ваша заявка', 'Your request'],
  navigator: ['Навигатор', 'Navigation'],
  chat: ['Чат заявки', 'Chat'],
  share: ['Поделиться', 'Share'],
})
