import { defineTexts, translate } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { asFailure, isText } from '@/shell/errorTexts/failure'

const NETWORK_ERROR_CODES = ['ECONNABORTED', 'ERR_INTERNET_DISCONNECTED', 'ERR_NETWORK', 'ETIMEDOUT']

type Text = readonly [ru: string, en: string]
type Texts = Record<'serverUnavailable' | 'generic', Text> & Record<string, Text>

/** What a failure means on a screen. Codes come before words, and words before statuses. */
interface Meanings<Key> {
  /** Given by the service, else by the failure itself. */
  codes?: Record<string, Key>
  /** In small letters. All patterns must fit; the first line that does counts. */
  words?: [Key, ...RegExp[]][]
  statuses: Record<number, Key>
}

const sharedTexts = {
  tooManyAttempts: [
    'Слишком много попыток. Подождите и попробуйте снова',
    'Too many attempts. Please wait and try again',
  ],
  network: [
    'Нет связи с сервером. Проверьте интернет и попробуйте снова',
    'The server can’t be reached. Check your internet connection and try again',
  ],
} as const

/** Defines the texts of a screen's failures and gives the function that finds the right one. */
export function defineErrors<const Own extends Texts>(
  group: string,
  ownTexts: Own,
  { codes = {}, words = [], statuses }: Meanings<NoInfer<keyof Own>>,
) {
  const texts: Texts = { ...sharedTexts, ...ownTexts }
  const t = defineTexts(group, texts)

  return function errorMessage(error: unknown): string {
    const failure = asFailure(error)
    const { localeKey, response } = failure
    if (isText(localeKey) && localeKey.startsWith(`${group}.`)) return translate(localeKey)

    const body = asRecord(response?.data)
    const code = [body.code, failure.code].find(isText)?.toUpperCase() ?? ''
    const said = [body.error, body.message, failure.userMessage, failure.message, error].find(isText)
    const status = Number(response?.status)
    const isMeant = ([, ...patterns]: [unknown, ...RegExp[]]) =>
      patterns.every(pattern => pattern.test(said?.toLowerCase() ?? ''))
    const meaning = codes[code] ?? words.find(isMeant)?.[0] ?? statuses[status]
    if (meaning) return t(String(meaning))

    if (status === 429) return t('tooManyAttempts')
    if (status >= 500) return t('serverUnavailable')
    const isUnanswered = !response && (failure.request || NETWORK_ERROR_CODES.includes(code))
    return t(isUnanswered ? 'network' : 'generic')
  }
}
