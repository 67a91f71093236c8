import { defineTexts } from '@/lib/texts'

export default defineTexts('reviews', {
  author: ['Пользователь', 'User'],
  stars: ['Оценка {count} из 5', '{count} out of 5'],
  showAll: ['Показать все ({count})', 'Show all ({count})'],
  hide: ['Скрыть', 'Show fewer'],
  loadError: ['Не удалось загрузить отзывы', 'The reviews could not be loaded'],
  tryAgain: ['Попробуйте ещё раз.', 'Please try again.'],
})
