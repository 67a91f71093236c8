import { defineTexts } from '@/lib/texts'

export default defineTexts('notFound', {
  code: ['404', '404'],
  heading: ['Такой страницы нет', 'Page not found'],
  body: [
    'Её адрес изменился или введён с ошибкой. Вернитесь назад или откройте главную.',
    'Its address has changed or was mistyped. Go back or open the home page.',
  ],
})
