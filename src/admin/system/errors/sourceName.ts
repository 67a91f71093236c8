import { ERROR_SOURCES } from './errorReplies'
import t from './errorsTexts'

/** Where an error comes from, in words; a source that we don't know stays as it is. */
export function sourceName(source: string | null): string {
  const known = ERROR_SOURCES.find(name => name === source)
  return known ? t(`source.${known}`) : (source ?? t('value.notProvided'))
}
