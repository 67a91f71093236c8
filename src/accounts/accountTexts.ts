import { defineTexts } from '@/lib/texts'

export const loginTexts = defineTexts('login', {
  heading: ['Взаимопомощь на дороге', 'Help on the road'],
  identity: ['Email или телефон', 'Email or phone number'],
  password: ['Пароль', 'Password'],
  remember: ['Запомнить меня', 'Remember me'],
  submit: ['Войти', 'Sign in'],
  submitting: ['Входим…', 'Signing in…'],
  register: ['Создать аккаунт', 'Create an account'],
  forgot: ['Забыли пароль?', 'Forgot your password?'],
})

export const secretTexts = defineTexts('common', {
  showPassword: ['Показать пароль', 'Show the password'],
  hidePassword: ['Скрыть пароль', 'Hide the password'],
  showCode: ['Показать код', 'Show the code'],
  hideCode: ['Скрыть код', 'Hide the code'],
})
