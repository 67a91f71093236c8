import { defineTexts } from '@/lib/texts'

/** The parts of the profile, and what the way to each says of it. */
export default defineTexts('profile.group', {
  doings: ['Мои дела', 'My activity'],
  car: ['Машина', 'Car'],
  'car.also': ['и навыки', 'and skills'],
  verification: ['Верификация', 'Verification'],
  money: ['Расчёты', 'Payments'],
  'money.also': ['и достижения', 'and achievements'],
  helpers: ['Помощники', 'Helpers'],
  'helpers.also': ['и прогресс', 'and progress'],
  settings: ['Уведомления', 'Notifications'],
  'settings.also': ['и звонки', 'and calls'],
  people: ['Друзья', 'Friends'],
  'people.also': ['и отзывы', 'and reviews'],
  events: ['События', 'Events'],
  'events.also': ['и история', 'and history'],
  assistant: ['AI-помощник', 'AI assistant'],
  account: ['Аккаунт', 'Account'],

  'requests.one': ['{count} заявка', '{count} request'],
  'requests.few': ['{count} заявки', '{count} requests'],
  'requests.many': ['{count} заявок', '{count} requests'],
  'requests.other': ['{count} заявки', '{count} requests'],
  'helps.one': ['{count} помощь', 'helped {count}'],
  'helps.few': ['{count} помощи', 'helped {count}'],
  'helps.many': ['{count} помощей', 'helped {count}'],
  'helps.other': ['{count} помощи', 'helped {count}'],
  wantToBeFriends: ['{requests} в друзья', '{requests}'],

  phoneLeft: ['Подтвердите телефон', 'Confirm your phone'],
  emailLeft: ['Подтвердите email', 'Confirm your email'],
  licenceLeft: ['Осталось удостоверение', 'Only your licence left'],
  verified: ['Пройдена', 'Complete'],

  on: ['Включены', 'On'],
  partlyOn: ['Включены не все', 'Partly on'],
  off: ['Выключены', 'Off'],
})
