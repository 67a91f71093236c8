import { defineTexts } from '@/lib/texts'

export default defineTexts('navigation', {
  mobileLabel: ['Мобильная навигация', 'Mobile navigation'],
  home: ['Главная', 'Home'],
  map: ['Карта', 'Map'],
  createHelpRequest: ['Создать заявку о помощи', 'Create a help request'],
  help: ['Помощь', 'Help'],
  chats: ['Чаты', 'Chats'],
  unreadMessages: ['Непрочитанных сообщений', 'Unread messages'],
  profile: ['Профиль', 'Profile'],
  lightTheme: ['Светлая тема', 'Light theme'],
  darkTheme: ['Тёмная тема', 'Dark theme'],
  enableLightTheme: ['Включить светлую тему', 'Switch to the light theme'],
  enableDarkTheme: ['Включить тёмную тему', 'Switch to the dark theme'],
})
