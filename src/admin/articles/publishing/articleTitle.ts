import type { AdminArticle } from '../adminArticle'
import articlesTexts from '../articlesTexts'

/** What an article is called wherever somebody is asked about it. */
export const titleOf = ({ title }: AdminArticle) => title.trim() || articlesTexts('list.untitled')
