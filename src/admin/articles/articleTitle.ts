import { withoutBidiControls } from '@/lib/withoutBidiControls'
import type { AdminArticle } from './adminArticle'
import articlesTexts from './articlesTexts'

/** What an article is called wherever somebody is asked about it. */
export const titleOf = ({ title }: Pick<AdminArticle, 'title'>) =>
  withoutBidiControls(title).trim() || articlesTexts('list.untitled')
