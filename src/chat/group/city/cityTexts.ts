import { defineTexts } from '@/lib/texts'

export default defineTexts('cityChat', {
  title: ['Городские чаты', 'City chats'],
  myChats: ['Мои чаты', 'My chats'],
  myChatsLoadErrorTitle: ['Не удалось загрузить ваши чаты', 'Your chats could not be loaded'],
  myChatsLoadError: ['Проверьте соединение и повторите попытку.', 'Check your connection and try again.'],
})
