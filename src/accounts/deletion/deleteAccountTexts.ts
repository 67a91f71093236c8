import { defineTexts } from '@/lib/texts'

export default defineTexts('deleteAccount', {
  heading: ['Удаление аккаунта', 'Delete your account'],
  lead: [
    'Удаляются навсегда: профиль и данные автомобиля, друзья и избранное, бонусы. Открытые заявки отменяются. Прошлые заявки и сообщения остаются у тех, с кем вы общались, но вместо вашего имени там будет «Удалённый пользователь».',
    'This permanently deletes your profile and car details, your friends and favourites, and your bonus points. Open requests will be cancelled. The people you dealt with keep past requests and messages, but see “Deleted user” instead of your name.',
  ],
  signIn: ['Войти, чтобы удалить аккаунт', 'Sign in to delete your account'],
  password: ['Текущий пароль', 'Current password'],
  phrase: ['Фраза подтверждения: {phrase}', 'Confirmation phrase: {phrase}'],
  submit: ['Удалить аккаунт и данные', 'Delete account and data'],
  keep: ['Оставить аккаунт', 'Keep my account'],
  submitting: ['Удаляем…', 'Deleting…'],
  'done.heading': ['Аккаунт удалён', 'Your account has been deleted'],
  'done.body': [
    'С этого устройства его данные тоже стираются. Спасибо, что были с нами.',
    'Its data is being erased from this device too. Thank you for being with us.',
  ],
})
