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
  help: ['Помощь и обращения', 'Help and requests'],
  logout: ['Выйти', 'Sign out'],
  deleteAccount: ['Удалить аккаунт и данные', 'Delete account and data'],

  'logout.eyebrow': ['Безопасность аккаунта', 'Security of the account'],
  'logout.title': ['Выйти из аккаунта?', 'Sign out?'],
  'logout.description': [
    'Текущая сессия будет завершена, а локальные данные аккаунта — очищены. Войти снова можно в любое время.',
    'This session ends, and what the device keeps of the account is removed. You can sign in again at any time.',
  ],
})
