import { defineTexts } from '@/lib/texts'

const RATING_QUICK_TAGS = {
  quick: ['👍 Быстро', '👍 Quick'],
  polite: ['💬 Вежливо', '💬 Polite'],
  skilled: ['🔧 Профессионально', '🔧 Professional'],
  affordable: ['💰 Доступно', '💰 Affordable'],
  recommended: ['⭐ Рекомендую', '⭐ Recommended'],
} as const
const t = defineTexts('ratingTags', RATING_QUICK_TAGS)

/** What people say of a help most often, to be added with a press. In whatever language they read it, one text is sent. */
export const ratingTagChoices = () =>
  Object.entries(RATING_QUICK_TAGS).map(([key, [value]]) => ({
    value: value as string,
    label: t(key as keyof typeof RATING_QUICK_TAGS),
  }))

/** The service keeps one text: the own words as they were written, then the tags. */
export const composeRatingComment = (comment: string, tags: readonly string[]): string | null =>
  [comment, tags.join(', ')].filter(Boolean).join(' | ') || null

/** What others have said: the tags at its end stand there in the reader's language, own words as they were written. */
export function readRatingComment(comment: string): string {
  const labels = new Map(ratingTagChoices().map(({ value, label }) => [value, label]))
  const end = comment.split(' | ').at(-1)!
  const tags = end.split(', ').map(tag => labels.get(tag))
  return tags.every(Boolean) ? comment.slice(0, comment.length - end.length) + tags.join(', ') : comment
}
