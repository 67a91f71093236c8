import type { AdminArticle } from './adminArticle'
import articlesTexts from './articlesTexts'

/** What an article is called wherever somebody is asked about it. */
export const titleOf = ({ title }: Pick<AdminArticle, 'title'>) =>
  title.trim() || articlesTexts('list.untitled')
