import { asRecord } from '@/lib/unknown'

/** A failure as screens get it: of the REST client, of `createHttpError`, or their own. Nothing in it is certain. */
interface Failure {
  response?: { status?: unknown; data?: unknown } | null
  request?: unknown
  code?: unknown
  message?: unknown
  /** Written for people by whoever failed. */
  userMessage?: unknown
  /** Names the text of a check that a screen has made itself. */
  localeKey?: unknown
  /** Status and body of a reply that a screen has asked for without the REST client. */
  status?: unknown
  payload?: unknown
}

export const asFailure = (error: unknown): Failure => asRecord(error)

export const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== ''
