import { defineTexts } from '@/lib/texts'
import { soberDriver } from '@/shell/problemNames'

export default defineTexts('liveMap', {
  title: ['Живая карта помощи', 'Help, live on the map'],
  body: [
    'Заявки и помощники появляются на карте в реальном времени — по всей России.',
    'Requests and helpers appear on the map as it happens, all over Russia.',
  ],
  hint: [
    'Когда кто-то просит помощь, карта сама приближается к нему.',
    'When somebody asks for help, the map goes to them by itself.',
  ],

  requests: ['Активные заявки', 'Open requests'],
  toggleList: ['Переключить список заявок', 'Show or hide the list of requests'],
  private: ['Детали доступны после входа', 'Sign in to see the details'],
  signInTitle: ['Войдите, чтобы увидеть активные заявки', 'Sign in to see open requests'],
  signInHint: [
    'Точные заявки и их местоположение доступны только участникам.',
    'Only members see what is asked for, and where.',
  ],

  nearby: ['Рядом с вами: {count}', 'Near you: {count}'],
  loadError: ['Не удалось загрузить заявки', 'The requests could not be loaded'],
  empty: ['Активных заявок рядом нет', 'No open requests nearby'],
  emptyHint: [
    'Как только кто-то поблизости попросит помощь, заявка появится здесь.',
    'As soon as somebody nearby asks for help, you will see it here.',
  ],
  filter: ['Вид помощи', 'Kind of help'],
  'filter.all': ['Все', 'All'],
  'filter.battery': ['Батарея', 'Battery'],
  'filter.fuel': ['Топливо', 'Fuel'],
  'filter.tire': ['Колесо', 'Wheel'],
  'filter.towing': ['Эвакуатор', 'Towing'],
  'filter.road_conflict': ['Конфликт', 'Conflict'],
  'filter.sober_driver': soberDriver,
  'filter.other': ['Другое', 'Something else'],

  needsHelp: ['Требуется помощь', 'Needs help'],
  description: ['Описание', 'What has happened'],
  reward: ['Вознаграждение', 'Reward'],
  distance: ['Расстояние', 'Distance'],
  respond: ['Откликнуться', 'Offer help'],
  yours: ['Ваша заявка', 'Your request'],
  navigator: ['Навигатор', 'Navigation'],
  chat: ['Чат заявки', 'Chat'],
  share: ['Поделиться', 'Share'],
})
