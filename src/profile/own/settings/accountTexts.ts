import { defineTexts } from '@/lib/texts'

/** The account itself, with what the person has set on this device. */
export default defineTexts('settings', {
  account: ['Аккаунт', 'Account'],
  theme: ['Оформление', 'Appearance'],
  themeSystem: ['Как в системе', 'System'],
  themeDark: ['Тёмное', 'Dark'],
  themeLight: ['Светлое', 'Light'],
  change: ['Изменить', 'Change'],
  interfaceLanguage: ['Язык интерфейса', 'Interface language'],
  russian: ['Русский', 'Russian'],
  english: ['Английский', 'English'],
  editProfile: ['Редактировать профиль', 'Edit profile'],
  changePassword: ['Сменить пароль', 'Change password'],
  help: ['Помощь и обращения', 'Help and support'],
  logout: ['Выйти', 'Sign out'],
  deleteAccount: ['Удалить аккаунт и данные', 'Delete account and data'],

  'logout.eyebrow': ['Безопасность аккаунта', 'Account security'],
  'logout.title': ['Выйти из аккаунта?', 'Sign out?'],
  'logout.description': [
    'Текущая сессия будет завершена, а локальные данные аккаунта — очищены. Войти снова можно в любое время.',
    'This session will end and the account’s data on this device will be removed. You can sign in again at any time.',
  ],
})
