/** What a notice says when nothing better is known. */
export const GENERIC_PRESENTATION = {
  ru: { title: 'Kivrel', body: 'Откройте приложение, чтобы посмотреть обновление.' },
  en: { title: 'Kivrel', body: 'Open the app to view the update.' },
}
