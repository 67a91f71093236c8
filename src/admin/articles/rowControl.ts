export type RowControlName =
  | 'project-editorial'
  | 'instagram-preview'
  | 'publish'
  | 'republish-telegram'
  | 'republish-vk'
  | 'republish-max'
  | 'delete'
  | 'review'

/** The id of a control in an article's row, to which dialogs give the focus back. */
export const rowControlId = (control: RowControlName, articleId: number) =>
  `admin-article-${control}-${articleId}`
