import { defineTexts } from '@/lib/texts'

/** Notices of the system, for events that reach an open page. */
export default defineTexts('liveNotices', {
  someone: ['Кто-то', 'Somebody'],
  helper: ['Помощник', 'Your helper'],
  user: ['Пользователь', 'Somebody'],
  friend: ['Друг', 'A friend'],

  requestNearby: ['🆘 Новая заявка рядом!', '🆘 New request nearby!'],
  asksForHelp: ['Кто-то просит помощь', 'Somebody is asking for help'],
  newResponse: ['👋 Новый отклик!', '👋 New offer of help!'],
  readyToHelp: ['{name} готов помочь вам!', '{name} is ready to help you!'],
  yourResponseAccepted: ['✅ Ваш отклик принят!', '✅ Your offer has been accepted!'],
  chosen: ['Водитель выбрал вас! Перейдите в чат.', 'The driver has chosen you! Open the chat.'],
  responseAccepted: ['✅ Отклик принят!', '✅ Offer accepted!'],
  isYourHelper: ['{name} теперь ваш помощник', '{name} is now your helper'],
  helpFound: ['✅ Помощь найдена!', '✅ Help found!'],

  enRoute: ['🚗 Помощник выехал!', '🚗 Your helper has set off!'],
  arrivesIn: ['Будет примерно через {minutes} мин ({km} км)', 'There in about {minutes} min ({km} km)'],
  isOnTheWay: ['Уже в пути!', 'Already on the way!'],
  arriving: ['🚗 Помощник почти у вас!', '🚗 Your helper is almost here!'],
  remaining: ['Осталось около {minutes} мин ({km} км)', 'About {minutes} min away ({km} km)'],
  isClose: ['Уже совсем рядом!', 'Very close now!'],
  arrived: ['✅ Помощник на месте!', '✅ Your helper is here!'],
  hasArrived: ['{name} прибыл к вам', '{name} has arrived'],

  cancelled: ['Заявка отменена', 'Request cancelled'],
  cancelledText: [
    'По ней больше не нужно ехать или ждать.',
    'There’s no need to drive there or wait any more.',
  ],
  request_expired: ['Срок заявки истёк', 'Request expired'],
  'request_expired.text': [
    'Помощники её больше не видят. Если помощь ещё нужна, создайте новую.',
    'Helpers can no longer see it. If you still need help, create a new one.',
  ],
  helper_noshow: ['Помощник не прибыл', 'Your helper did not arrive'],
  'helper_noshow.text': ['Что с заявкой, видно в «Моих заявках».', 'Check your request in “My requests”.'],

  friendAsks: ['👥 Ваш друг создал заявку!', '👥 Your friend has created a request!'],
  friendNearby: ['Друг просит помощь рядом', 'A friend nearby is asking for help'],
  friendRequest: ['👥 Заявка в друзья', '👥 Friend request'],
  wantsToBeFriend: ['{name} хочет добавить вас в друзья', '{name} wants to add you as a friend'],
  friends: ['👋 Вы теперь друзья!', '👋 You are friends now!'],
  acceptedFriend: ['{name} принял вашу заявку в друзья', '{name} has accepted your friend request'],
  invites: ['👥 {name} приглашает помочь!', '👥 {name} invites you to help!'],
  sharedRequest: ['Заявка: {description}', 'Request: {description}'],
  helpNeeded: ['Нужна помощь', 'Help needed'],
})
