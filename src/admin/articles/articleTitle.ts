import { withoutTurns } from '@/lib/withoutTurns'
import type { AdminArticle } from './adminArticle'
import articlesTexts from './articlesTexts'

/** What an article is called wherever somebody is asked about it. */
export const titleOf = ({ title }: Pick<AdminArticle, 'title'>) =>
  withoutTurns(title).trim() || articlesTexts('list.untitled')
