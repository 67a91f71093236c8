import { defineTexts } from '@/lib/texts'

/** What a visitor reads first. */
export default defineTexts('hero', {
  homeLabel: ['Kivrel — главная', 'Kivrel — home page'],
  tagline: ['Взаимопомощь на дороге', 'Help on the road'],
  navLabel: ['Навигация гостевой страницы', 'Navigation for visitors'],
  createAccount: ['Создать аккаунт', 'Create an account'],
  register: ['Регистрация', 'Sign up'],

  eyebrow: ['ПОМОЩЬ • КАРТА • ЧАТ • ЗВОНКИ', 'HELP • MAP • CHAT • CALLS'],
  titleLine1: ['Водители помогают', 'Drivers help'],
  titleLine2: ['водителям.', 'drivers.'],
  subtitle: [
    'Создайте заявку или предложите помощь. Найдите друг друга на карте, договоритесь в чате или по видеосвязи.',
    'Ask for help or offer it. Find each other on the map, and agree the details by chat or video call.',
  ],
  joinCommunity: ['Присоединиться к сообществу', 'Join the community'],
  openMap: ['Открыть живую карту', 'Open the live map'],
  helpersAvailableNow: ['Готовы помочь сейчас: {count}', 'Ready to help now: {count}'],
  communityNationwide: ['Сообщество водителей по всей России', 'A community of drivers all over Russia'],

  'stats.label': ['Текущая статистика Kivrel', 'Kivrel right now'],
  'stats.eyebrow': ['СЕЙЧАС В KIVREL', 'KIVREL RIGHT NOW'],
  'stats.title': ['Дорога становится ближе', 'The road brings people closer'],
  'stats.helpers': ['Помощников онлайн', 'Helpers online'],
  'stats.requests': ['Активных заявок', 'Open requests'],
  'stats.accounts': ['Водителей в сообществе', 'Drivers in the community'],
  'stats.helps': ['Помощей оказано', 'Drivers helped'],
  'stats.note': [
    'Показатели обновляются по данным сервера, без рекламных цифр.',
    'These figures come straight from the service. Nothing is made up.',
  ],
  'stats.loading': ['Загружаем актуальные показатели…', 'Loading the latest figures…'],
  'stats.errorTitle': [
    'Актуальные показатели временно недоступны',
    'The latest figures aren’t available right now',
  ],
  'stats.loadError': ['Не удалось загрузить актуальные показатели', 'The latest figures could not be loaded'],
  'stats.invalid': [
    'Сервер вернул некорректные данные статистики. Повторите попытку.',
    'The service sent invalid figures. Please try again.',
  ],
})
