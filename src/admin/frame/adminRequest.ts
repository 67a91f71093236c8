import { codedError, hasCode } from '@/lib/codedError'
import { isRecord, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { isCancellationError, replyOfEarlierSignIn, statusOf } from '@/server/api/requestErrors'
import { buildApiUrl } from '@/server/apiAddress'
import {
  announceConnectivity,
  API_CONNECTIVITY_FAILURE_EVENT,
  API_CONNECTIVITY_SUCCESS_EVENT,
} from '@/server/connectivity'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import {
  adminSignIn,
  invalidateAdminToken,
  readAdminSession,
  verifyAdminSession,
} from '../access/adminSession'

interface AdminRequestOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | FormData
  /** The same for every attempt at one thing, so that the service does it only once. */
  key?: string
  signal?: AbortSignal
  /** How long to wait for the whole reply. */
  seconds?: number
}

/** Asks the service in the administrator's name. A reply that says no is a failure, which carries it. */
export const adminRequest = (path: string, options?: AdminRequestOptions) =>
  ask(path, options, async response => {
    const reply = parseJson(await response.text())
    if (!isRecord(reply)) throw codedError(UNREADABLE)
    if (reply.success !== true) throw createHttpError(response.status, reply)
    return reply
  })

/** The same for a picture or a file. */
export const adminFile = (path: string, options?: AdminRequestOptions) =>
  ask(path, options, response => response.blob())

const UNREADABLE = 'ADMIN_REPLY_UNREADABLE'
/** What came was no reply of this service at all. */
export const isUnreadable = (failure: unknown) => hasCode(failure, UNREADABLE)

/** No word from the service: nobody knows whether it has heard of the matter. */
const noReply = () => codedError('ERR_NETWORK')

/** The sign-in has run out, or another has taken its place: this check tells the guard, which leads on. */
function signInIsOver() {
  void verifyAdminSession()
  return replyOfEarlierSignIn()
}

async function ask<Answer>(
  path: string,
  { method = 'GET', body, key, signal, seconds = 20 }: AdminRequestOptions = {},
  read: (response: Response) => Promise<Answer>,
): Promise<Answer> {
  const session = readAdminSession()
  // When another tab signs somebody else in, the screen of the one before stays for a moment.
  if (!session || session.claims.jti !== adminSignIn.value) throw signInIsOver()
  const { token } = session
  const isForm = body instanceof FormData
  const headers = new Headers({ Authorization: `Bearer ${token}` })
  if (body && !isForm) headers.set('Content-Type', 'application/json')
  if (key) headers.set('Idempotency-Key', key)

  async function send(signal: AbortSignal) {
    const sent = isForm ? body : JSON.stringify(body)
    const response = await fetch(buildApiUrl(path), {
      method,
      headers,
      body: sent,
      cache: 'no-store',
      redirect: 'error', // what administrators send is for this service alone
      signal,
    })
    announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status: response.status })
    if (!response.ok) throw createHttpError(response.status, parseJson(await response.text()))
    return read(response)
  }

  try {
    const answer = await withDeadline(seconds * 1000, send, noReply, signal)
    if (readAdminSession()?.token !== token) throw signInIsOver()
    return answer
  } catch (error) {
    if ([401, 423].includes(statusOf(error))) invalidateAdminToken(token)
    if (readAdminSession()?.token !== token) throw signInIsOver()
    if (statusOf(error) || isCancellationError(error) || isUnreadable(error)) throw error
    announceConnectivity(API_CONNECTIVITY_FAILURE_EVENT, { code: 'ERR_NETWORK', method })
    throw noReply()
  }
}
