import { defineTexts } from '@/lib/texts'

export default defineTexts('myChats', {
  loadRequestError: ['Не удалось обновить чаты заявок', 'The request chats could not be updated'],
  loadDirectError: ['Не удалось обновить личные чаты', 'Your direct chats could not be updated'],
  loadCityError: ['Не удалось обновить городские чаты', 'The city chats could not be updated'],
  loadGlobalError: ['Не удалось обновить общий чат', 'The general chat could not be updated'],

  userFallback: ['Пользователь', 'User'],
  online: ['Онлайн', 'Online'],
  readyToHelp: ['Готов помочь', 'Ready to help'],
  muted: ['Без звука', 'Muted'],
  you: ['Вы:', 'You:'],
  startTalking: ['Начните общение...', 'Start chatting…'],
  typing: ['печатает', 'is typing'],
  unread: ['Непрочитанных: {count}', 'Unread: {count}'],
})
