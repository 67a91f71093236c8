import { defineTexts } from '@/lib/texts'

/** The frame of one's own profile, and what its sections share. */
export default defineTexts('profile', {
  contents: ['Разделы профиля', 'Profile sections'],
  'loadError.title': ['Ошибка загрузки профиля', 'The profile could not be loaded'],
  'loadError.body': [
    'Не удалось загрузить данные вашего профиля. Пожалуйста, попробуйте войти снова.',
    'Your profile could not be loaded. Please try signing in again.',
  ],
  'loadError.retry': ['Войти заново', 'Sign in again'],
  edit: ['Редактировать', 'Edit'],
  save: ['Сохранить', 'Save'],
  saving: ['Сохранение...', 'Saving…'],
  cancel: ['Отмена', 'Cancel'],
  done: ['✅ Готово', '✅ Done'],
  error: ['Ошибка', 'Error'],
  reload: ['Обновить', 'Reload'],
  userFallback: ['Пользователь', 'User'],
  'activity.loadError': ['Не удалось загрузить активность', 'Your activity could not be loaded'],
})
