import { defineTexts } from '@/lib/texts'

export default defineTexts('dashboard', {
  welcome: ['Добро пожаловать!', 'Welcome!'],
  intro: [
    'Создайте заявку или посмотрите обращения водителей на карте.',
    'Ask for help, or see on the map who needs it.',
  ],
})
