import { expect, it } from 'vitest'
import { composeRatingComment } from './ratingTags'

it.each([
  ['Приехал за 5 минут ', ['👍 Быстро', '⭐ Рекомендую'], 'Приехал за 5 минут  | 👍 Быстро, ⭐ Рекомендую'],
  ['', ['👍 Быстро', '💬 Вежливо'], '👍 Быстро, 💬 Вежливо'],
  ['Спасибо', [], 'Спасибо'],
  ['', [], null],
])('of %j with %j it makes %j', (comment, tags, sent) =>
  expect(composeRatingComment(comment, tags)).toBe(sent),
)
