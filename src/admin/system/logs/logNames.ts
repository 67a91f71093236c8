import { LOG_CATEGORIES } from './logCategories'
import t from './logTexts'

export const CATEGORY_FILTERS = ['all', ...LOG_CATEGORIES] as const
export const LEVEL_FILTERS = ['all', 'ERROR', 'WARN', 'INFO', 'DEBUG', 'UNKNOWN'] as const

/** What people call it; a category that nobody knows keeps its own name. */
export function categoryName(category: string): string {
  const known = CATEGORY_FILTERS.find(name => name === category.toLowerCase())
  return known ? t(`category.${known}`) : category
}

const lowerCase = <Level extends string>(level: Level) => level.toLowerCase() as Lowercase<Level>

export const levelName = (level: string): string =>
  t(`level.${lowerCase(LEVEL_FILTERS.find(name => name === level) ?? 'UNKNOWN')}`)
