import { LOG_CATEGORIES } from './logCategories'
import t from './logTexts'

/** What the log can be narrowed down to. */
export const LOG_FILTERS = ['all', ...LOG_CATEGORIES] as const
export const LOG_LEVELS = ['all', 'ERROR', 'WARN', 'INFO', 'DEBUG', 'UNKNOWN'] as const

/** What people call it; a category that nobody knows keeps its own name. */
export function categoryName(category: string): string {
  const known = LOG_FILTERS.find(name => name === category.toLowerCase())
  return known ? t(`category.${known}`) : category
}

const lowerCase = <Level extends string>(level: Level) => level.toLowerCase() as Lowercase<Level>

export const levelName = (level: string): string =>
  t(`level.${lowerCase(LOG_LEVELS.find(name => name === level) ?? 'UNKNOWN')}`)
