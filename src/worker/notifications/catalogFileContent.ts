import { notificationTemplates } from '../../accounts/notifications/notificationCatalog.ts'
import { GENERIC_PRESENTATION } from './genericPresentation.ts'

/** An invitation becomes a sentence; other words are one. */
const body = (beginning: string, words: string) => (words.endsWith('.') ? words : `${beginning} ${words}.`)

/** The words of notices as a file of the site: so they reach workers of every release. */
export const catalogFileContent = {
  version: 1 as const,
  defaultLocale: 'ru',
  supportedLocales: ['ru', 'en'],
  generic: GENERIC_PRESENTATION,
  entries: Object.fromEntries(
    notificationTemplates.map(({ name, types, title: [ru, en], invitation: [toRu, toEn] }) => [
      `notification.${name}.v1`,
      {
        types,
        ru: { title: ru, body: body('Откройте Kivrel, чтобы', toRu) },
        en: { title: en, body: body('Open Kivrel to', toEn) },
      },
    ]),
  ),
}
