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
