/** What people say of a help most often, to be added with a press. */
export const RATING_QUICK_TAGS = [
  '👍 Быстро',
  '💬 Вежливо',
  '🔧 Профессионально',
  '💰 Доступно',
  '⭐ Рекомендую',
] as const

/** The service keeps one text: the own words as they were written, then the tags. */
export const composeRatingComment = (comment: string, tags: readonly string[]): string | null =>
  [comment, tags.join(', ')].filter(Boolean).join(' | ') || null
