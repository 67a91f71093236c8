import { afterEach, expect, it } from 'vitest'
import { interfaceLocale } from '@/lib/texts'
import { composeRatingComment, ratingTagChoices, readRatingComment } from './ratingTags'

afterEach(() => void (interfaceLocale.value = 'ru'))

it.each([
  ['Приехал за 5 минут ', ['👍 Быстро', '⭐ Рекомендую'], 'Приехал за 5 минут  | 👍 Быстро, ⭐ Рекомендую'],
  ['', ['👍 Быстро', '💬 Вежливо'], '👍 Быстро, 💬 Вежливо'],
  ['Спасибо', [], 'Спасибо'],
  ['', [], null],
])('of %j with %j it makes %j', (comment, tags, sent) =>
  expect(composeRatingComment(comment, tags)).toBe(sent),
)

it('sends the same words in whatever language they are read', () => {
  interfaceLocale.value = 'en'
  const [quick] = ratingTagChoices()
  expect(quick!.label).toBe('👍 Quick')
  expect(composeRatingComment('', [quick!.value])).toBe('👍 Быстро')
  expect(readRatingComment('Ура! 👍 Быстро | 👍 Быстро, ⭐ Рекомендую')).toBe(
    'Ура! 👍 Быстро | 👍 Quick, ⭐ Recommended',
  )
})
