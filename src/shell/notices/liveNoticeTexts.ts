import { defineTexts } from '@/lib/texts'

/** Notices of the system, for events that reach an open page. */
export default defineTexts('liveNotices', {
  someone: ['Кто-то', 'Somebody'],
  helper: ['Помощник', 'Your helper'],
  user: ['Пользователь', 'Somebody'],
  friend: ['Друг', 'A friend'],

  requestNearby: ['🆘 Новая заявка рядом!', '🆘 New request nearby!'],
  asksForHelp: ['Кто-то просит помощь', 'Somebody asks for help'],
  newResponse: ['👋 Новый отклик!', '👋 A new offer of help!'],
  readyToHelp: ['{name} готов помочь вам!', '{name} is ready to help you!'],
  yourResponseAccepted: ['✅ Ваш отклик принят!', '✅ Your offer has been accepted!'],
  chosen: ['Водитель выбрал вас! Перейдите в чат.', 'The driver has chosen you! Open the chat.'],
  responseAccepted: ['✅ Отклик принят!', '✅ Offer accepted!'],
  isYourHelper: ['{name} теперь ваш помощник', '{name} is now your helper'],
  helpFound: ['✅ Помощь найдена!', '✅ Help found!'],

  enRoute: ['🚗 Помощник выехал!', '🚗 Your helper has set out!'],
  arrivesIn: ['Будет примерно через {minutes} мин ({km} км)', 'There in about {minutes} min ({km} km)'],
  isOnTheWay: ['Уже в пути!', 'Already on the way!'],
  arriving: ['🚗 Помощник почти у вас!', '🚗 Your helper is almost there!'],
  remaining: ['Осталось около {minutes} мин ({km} км)', 'About {minutes} min left ({km} km)'],
  isClose: ['Уже совсем рядом!', 'Very close now!'],
  arrived: ['✅ Помощник на месте!', '✅ Your helper is here!'],
  hasArrived: ['{name} прибыл к вам', '{name} has arrived'],

  cancelled: ['Заявка отменена', 'Request cancelled'],
  cancelledText: ['По ней больше не нужно ехать или ждать.', 'Nobody has to drive or wait for it any more.'],
  request_expired: ['Срок заявки истёк', 'Request expired'],
  'request_expired.text': [
    'Помощники её больше не видят. Если помощь ещё нужна, создайте новую.',
    'Helpers no longer see it. If you still need help, create a new one.',
  ],
  helper_noshow: ['Помощник не прибыл', 'Your helper did not arrive'],
  'helper_noshow.text': ['Что с заявкой, видно в «Моих заявках».', '“My requests” shows how it goes on.'],

  friendAsks: ['👥 Ваш друг создал заявку!', '👥 Your friend has created a request!'],
  friendNearby: ['Друг просит помощь рядом', 'A friend nearby asks for help'],
  friendRequest: ['👥 Заявка в друзья', '👥 Friend request'],
  wantsToBeFriend: ['{name} хочет добавить вас в друзья', '{name} wants to add you as a friend'],
  friends: ['👋 Вы теперь друзья!', '👋 You are friends now!'],
  acceptedFriend: ['{name} принял вашу заявку в друзья', '{name} has accepted your friend request'],
  invites: ['👥 {name} приглашает помочь!', '👥 {name} invites you to help!'],
  sharedRequest: ['Заявка: {description}', 'Request: {description}'],
  helpNeeded: ['Нужна помощь', 'Help is needed'],
})
