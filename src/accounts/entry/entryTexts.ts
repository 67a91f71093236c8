import { defineTexts } from '@/lib/texts'

const email = ['Email', 'Email'] as const
const password = ['Пароль', 'Password'] as const
const newPassword = ['Новый пароль', 'New password'] as const
const forgotten = ['Забыли пароль?', 'Forgot your password?'] as const
const createAccount = ['Создать аккаунт', 'Create an account'] as const
const passwordRule = [
  'Не менее 8 символов, буквы и цифры',
  'At least 8 characters, with letters and digits',
] as const

export const loginTexts = defineTexts('login', {
  heading: ['Взаимопомощь на дороге', 'Help on the road'],
  identity: ['Email или телефон', 'Email or phone number'],
  password,
  remember: ['Запомнить меня', 'Remember me'],
  missing: ['Заполните оба поля', 'Fill in both fields'],
  submitting: ['Входим…', 'Signing in…'],
  register: createAccount,
  forgot: forgotten,
  legal: ['Оферта и приватность', 'Terms and privacy'],
  goOn: ['Войдите, чтобы продолжить.', 'Sign in to continue.'],
  installed: [
    'У приложения на экране «Домой» свой вход: войдите здесь ещё раз.',
    'The Home Screen app has its own sign-in, so please sign in again here.',
  ],
})

export const registerTexts = defineTexts('register', {
  heading: ['Новый аккаунт', 'New account'],
  name: ['Ваше имя', 'Your name'],
  phone: ['Телефон', 'Phone number'],
  phoneNote: [
    'Чтобы просить о помощи, подтвердите его потом через Telegram',
    'To ask for help, confirm it later with Telegram',
  ],
  email,
  password,
  passwordRule,
  terms: [
    'Принимаю условия оферты и политику конфиденциальности',
    'I accept the terms of service and the privacy policy',
  ],
  submit: createAccount,
  submitting: ['Создаём…', 'Creating…'],
  login: ['У меня уже есть аккаунт', 'I already have an account'],
  letterSent: [
    'Мы отправили письмо для подтверждения email',
    'We have sent you an email to confirm your address',
  ],
})

export const forgotTexts = defineTexts('forgot', {
  heading: forgotten,
  body: ['Пришлём код на email вашего аккаунта.', 'We’ll send a code to your account’s email address.'],
  email,
  submit: ['Получить код', 'Send code'],
  submitting: ['Отправляем…', 'Sending…'],
  haveCode: ['У меня есть код', 'I have a code'],
})

export const resetTexts = defineTexts('reset', {
  heading: newPassword,
  body: [
    'Если такой аккаунт есть, код уже отправлен на его email. Проверьте и папку «Спам».',
    'If there’s an account with this email address, we’ve sent a code to it. Check your spam folder too.',
  ],
  email,
  code: ['Код из письма', 'Code from the email'],
  password: newPassword,
  passwordRule,
  repetition: ['Пароль ещё раз', 'Repeat password'],
  submit: ['Сменить пароль', 'Change password'],
  submitting: ['Меняем…', 'Changing…'],
  newCode: ['Получить новый код', 'Get a new code'],
  done: ['Пароль изменён. Войдите с новым.', 'Your password has been changed. Sign in with the new one.'],
})
