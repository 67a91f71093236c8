import { defineTexts } from '@/lib/texts'

export default defineTexts('myChats', {
  loadRequestError: ['Не удалось обновить чаты заявок', 'The chats of requests could not be renewed'],
  loadDirectError: ['Не удалось обновить личные чаты', 'Your direct chats could not be renewed'],
  loadCityError: ['Не удалось обновить городские чаты', 'The city chats could not be renewed'],
  loadGlobalError: ['Не удалось обновить общий чат', 'The general chat could not be renewed'],

  userFallback: ['Пользователь', 'User'],
  online: ['Онлайн', 'Online'],
  readyToHelp: ['Готов помочь', 'Ready to help'],
  muted: ['Без звука', 'Muted'],
  you: ['Вы:', 'You:'],
  startTalking: ['Начните общение...', 'Start talking...'],
  typing: ['печатает', 'is typing'],
  unread: ['Непрочитанных: {count}', 'Unread: {count}'],
})
