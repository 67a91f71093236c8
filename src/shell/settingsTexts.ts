import { defineTexts } from '@/lib/texts'

export default defineTexts('settings', {
  account: ['Аккаунт', 'Account'],
  interfaceLanguage: ['Язык интерфейса', 'Interface language'],
  russian: ['Русский', 'Russian'],
  english: ['Английский', 'English'],
  // Those who don't read Russian look for it.
  switchToEnglish: ['Switch to English', 'Switch to English'],
  switchToRussian: ['Переключить на русский', 'Switch to Russian'],
  theme: ['Оформление', 'Appearance'],
  themeSystem: ['Как в системе', 'System'],
  themeDark: ['Тёмное', 'Dark'],
  themeLight: ['Светлое', 'Light'],
  change: ['Изменить', 'Change'],
  editProfile: ['Редактировать профиль', 'Edit profile'],
  changePassword: ['Сменить пароль', 'Change password'],
  help: ['Помощь и обращения', 'Help and requests'],
  logout: ['Выйти', 'Sign out'],
  deleteAccount: ['Удалить аккаунт и данные', 'Delete account and data'],
})
