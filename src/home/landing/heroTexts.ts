import { defineTexts } from '@/lib/texts'

/** What a visitor reads first. */
export default defineTexts('hero', {
  homeLabel: ['Kivrel — главная', 'Kivrel — home'],
  tagline: ['Взаимопомощь на дороге', 'Help on the road'],
  navLabel: ['Навигация гостевой страницы', 'Visitors’ navigation'],
  login: ['Войти', 'Sign in'],
  createAccount: ['Создать аккаунт', 'Create an account'],
  register: ['Регистрация', 'Sign up'],
  titleLine1: ['Водители помогают', 'Drivers help'],
  titleLine2: ['водителям.', 'drivers.'],
})
