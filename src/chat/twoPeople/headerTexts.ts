import { defineTexts } from '@/lib/texts'

/** What stands at the head of a chat of two, and in its menu. */
export default defineTexts('chat', {
  online: ['онлайн', 'online'],
  onlineInApp: ['В сети в Kivrel', 'Online in Kivrel'],
  readyToHelp: ['Готов помочь', 'Ready to help'],
  visitUnknown: ['ещё не заходил(а) в этот чат', 'hasn’t opened this chat yet'],
  voiceCall: ['Голосовой звонок', 'Voice call'],
  videoCall: ['Видеозвонок', 'Video call'],
  addFriend: ['Добавить в друзья', 'Add as a friend'],
  addFriendSending: ['Отправляем запрос в друзья', 'Sending the friend request'],
  friendRequestSent: ['Запрос в друзья отправлен', 'Friend request sent'],
  alreadyFriends: ['Пользователь в друзьях', 'You are friends'],
  write: ['Написать', 'Message'],
  'menu.gallery': ['Галерея', 'Photos'],
  'menu.location': ['Отправить геолокацию', 'Send my location'],
  pin: ['Закрепить чат', 'Pin the chat'],
  unpin: ['Открепить чат', 'Unpin the chat'],
  'notifications.enable': ['Включить уведомления', 'Turn notifications on'],
  'notifications.mute': ['Выключить звук', 'Mute'],
  'menu.removeFromList': ['Удалить чат из списка', 'Remove the chat from my list'],
  'menu.profile': ['Профиль', 'Profile'],
})
