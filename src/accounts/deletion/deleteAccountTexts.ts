import { defineTexts } from '@/lib/texts'

export default defineTexts('deleteAccount', {
  heading: ['Удаление аккаунта', 'Delete your account'],
  lead: [
    'Удаляются навсегда: профиль и данные автомобиля, фотографии, друзья и избранное, история заявок и бонусы. Открытые заявки отменяются. Другие люди увидят вместо вашего имени «Удалённый пользователь».',
    'Deleted for good: your profile and car, pictures, friends and favourites, the history of your requests and your bonus points. Open requests are cancelled. Other people will see “Deleted user” instead of your name.',
  ],
  signIn: ['Войти, чтобы удалить аккаунт', 'Sign in to delete the account'],
  password: ['Текущий пароль', 'Current password'],
  phrase: ['Фраза подтверждения', 'Confirmation phrase'],
  phraseNote: ['Введите: {phrase}', 'Type: {phrase}'],
  submit: ['Удалить аккаунт и данные', 'Delete account and data'],
  keep: ['Оставить аккаунт', 'Keep the account'],
  submitting: ['Удаляем…', 'Deleting…'],
  'done.heading': ['Аккаунт удалён', 'The account has been deleted'],
  'done.body': [
    'С этого устройства его данные тоже стираются. Спасибо, что были с нами.',
    'Its data is being erased from this device, too. Thank you for having been with us.',
  ],
  'done.home': ['На главную', 'Home page'],
})
