import { defineTexts } from '@/lib/texts'

export default defineTexts('emailVerification', {
  checking: ['Проверяем ссылку…', 'Checking the link…'],
  'success.heading': ['Email подтверждён', 'Email confirmed'],
  'success.body': ['Адрес привязан к вашему аккаунту.', 'The address now belongs to your account.'],
  'success.signInAgain': [
    'Адрес для входа изменился: войдите снова.',
    'Your address for signing in has changed: please sign in again.',
  ],
  'success.featuresAria': ['Что теперь доступно', 'What you can do now'],
  'success.featureRequests': ['Уведомления о заявках на почту', 'News about requests by email'],
  'success.featureHelping': ['Больше доверия к вам как к помощнику', 'More trust in you as a helper'],
  'success.featureRecovery': ['Восстановление доступа по почте', 'A way back into your account by email'],
  'already.heading': ['Email уже подтверждён', 'Email already confirmed'],
  'already.body': ['Повторно подтверждать адрес не нужно.', 'There is no need to confirm the address again.'],
  'error.heading': ['Ссылка не сработала', 'The link didn’t work'],
  'error.body': ['Она неверна или устарела.', 'It is wrong or has expired.'],
  'error.hint': ['Запросите новое письмо в профиле.', 'Ask for a new email in your profile.'],
  'unanswered.heading': ['Адрес ещё не проверен', 'The address hasn’t been checked yet'],
  profileSettings: ['Настройки профиля', 'Profile settings'],
})
