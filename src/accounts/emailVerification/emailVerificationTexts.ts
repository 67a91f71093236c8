import { defineTexts } from '@/lib/texts'

export default defineTexts('emailVerification', {
  checking: ['Проверяем ссылку…', 'Checking the link…'],
  'success.heading': ['Email подтверждён', 'Email confirmed'],
  'success.body': ['Адрес привязан к вашему аккаунту.', 'This address is now linked to your account.'],
  'success.signInAgain': [
    'Адрес для входа изменился: войдите снова.',
    'The address you sign in with has changed. Please sign in again.',
  ],
  'success.featuresAria': ['Что теперь доступно', 'What you can do now'],
  'success.featureRequests': ['Уведомления о заявках на почту', 'Updates on requests by email'],
  'success.featureHelping': ['Больше доверия к вам как к помощнику', 'Drivers trust you more as a helper'],
  'success.featureRecovery': ['Восстановление доступа по почте', 'Account recovery by email'],
  'already.heading': ['Email уже подтверждён', 'Email already confirmed'],
  'already.body': ['Повторно подтверждать адрес не нужно.', 'There is no need to confirm the address again.'],
  'error.heading': ['Ссылка не сработала', 'The link didn’t work'],
  'error.body': ['Она неверна или устарела.', 'It is invalid or has expired.'],
  'error.hint': ['Запросите новое письмо в профиле.', 'You can get a new one in your profile.'],
  'unanswered.heading': ['Адрес ещё не проверен', 'The link hasn’t been checked yet'],
  profileSettings: ['Настройки профиля', 'Profile settings'],
})
