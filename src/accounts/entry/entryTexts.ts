import { defineTexts } from '@/lib/texts'

const email = ['Email', 'Email'] as const
const password = ['Пароль', 'Password'] as const
const newPassword = ['Новый пароль', 'New password'] as const
const forgotten = ['Забыли пароль?', 'Forgot your password?'] as const
const createAccount = ['Создать аккаунт', 'Create an account'] as const
const passwordRule = [
  'Не менее 8 символов, буквы и цифры',
  'At least 8 characters, letters and digits',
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
  goOn: ['Войдите, чтобы продолжить.', 'Sign in to go on.'],
  installed: [
    'У приложения на экране «Домой» свой вход: войдите здесь ещё раз.',
    'The Home Screen app has its own sign-in: please sign in here once more.',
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
  body: ['Пришлём код на email вашего аккаунта.', 'We will send a code to your account’s email.'],
  email,
  submit: ['Получить код', 'Send the code'],
  submitting: ['Отправляем…', 'Sending…'],
  haveCode: ['У меня есть код', 'I have a code'],
})

export const resetTexts = defineTexts('reset', {
  heading: newPassword,
  body: [
    'Если такой аккаунт есть, код уже отправлен на его email. Проверьте и папку «Спам».',
    'If there is such an account, a code is on its way to its email. Check the spam folder, too.',
  ],
  email,
  code: ['Код из письма', 'Code from the email'],
  password: newPassword,
  passwordRule,
  repetition: ['Пароль ещё раз', 'Repeat the password'],
  submit: ['Сменить пароль', 'Change the password'],
  submitting: ['Меняем…', 'Changing…'],
  newCode: ['Получить новый код', 'Get a new code'],
  done: ['Пароль изменён. Войдите с новым.', 'The password has been changed. Sign in with the new one.'],
})
