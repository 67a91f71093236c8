export type RowControl =
  | 'project-editorial'
  | 'instagram-preview'
  | 'publish'
  | 'republish-telegram'
  | 'republish-vk'
  | 'republish-max'
  | 'delete'
  | 'review'

/** The id of a control in an article's row, to which dialogs give the focus back. */
export const rowControlId = (control: RowControl, articleId: number) =>
  `admin-article-${control}-${articleId}`
