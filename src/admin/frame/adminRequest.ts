import axios, { type AxiosProgressEvent } from 'axios'
import { codedError, hasCode } from '@/lib/codedError'
import { asRecord, isRecord, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { accepted } from '@/server/api/replies'
import { isCancellationError, isUnanswered, replyOfEarlierSignIn, statusOf } from '@/server/api/requestErrors'
import { buildApiUrl } from '@/server/apiAddress'
import {
  announceConnectivity,
  API_CONNECTIVITY_FAILURE_EVENT,
  API_CONNECTIVITY_SUCCESS_EVENT,
} from '@/server/connectivity'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import {
  adminSignInId,
  invalidateAdminToken,
  readAdminSession,
  verifyAdminSession,
} from '../access/adminSession'

export interface AdminRequestOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | FormData
  /** An idempotency key: the same for every attempt at one thing, so that the service does it only once. */
  key?: string
  signal?: AbortSignal
  /** The service may leave out `success` here: what the reply brings is yes enough. */
  isSuccessOptional?: boolean
  /** For requests that a screen can do without: a refusal doesn't end the sign-in. */
  keepsSignIn?: boolean
  /**
   * How long to wait for the whole reply. With `onProgress`, how long a file on its way to the service may stand still, or
   * until one from there begins: then it may take as long as it needs.
   */
  seconds?: number
  /** Hears how many per cent of a file have gone to the service or, without a body, how many bytes have come from there. */
  onProgress?: (amount: number) => void
}

/** Asks the service in the administrator's name. A reply that says no is a failure, which carries it. */
export const adminRequest = (path: string, options?: AdminRequestOptions) =>
  ask(path, options, async response => {
    const reply = parseJson(await response.text())
    const { success } = accepted(reply)
    const isYes = success === true || options?.isSuccessOptional
    if (!isRecord(reply) || !isYes) throw codedError(UNREADABLE)
    return reply
  })

/** Fetches a picture or another file in the administrator's name. */
export const adminFile = (path: string, options?: AdminRequestOptions) =>
  ask(path, options, response => response.blob())

const UNREADABLE = 'ADMIN_REPLY_UNREADABLE'
/** What came was no reply of this service at all. */
export const isUnreadable = (failure: unknown) => hasCode(failure, UNREADABLE)

/** No word from the service: nobody knows whether it has heard of the matter. */
const noReply = () => codedError('ERR_NETWORK')

/**
 * The sign-in has ended or been replaced: this check tells the guard, which leads on. No screen shows this error; it
 * keeps the response, so that callers can tell a refusal.
 */
function signInIsOver(failure?: unknown) {
  void verifyAdminSession()
  return Object.assign(replyOfEarlierSignIn(), { response: asRecord(failure).response })
}

type Transfer = (
  url: string,
  request: RequestInit & { headers: Headers },
  onProgress: (amount: number) => void,
) => Promise<Response>

/** `fetch` doesn't tell how much has gone. */
const upload: Transfer = async (url, { method, headers, body, signal }, onProgress) => {
  const { status, data } = await axios.request<Blob>({
    url,
    method,
    headers: Object.fromEntries(headers),
    data: body,
    signal: signal ?? undefined,
    responseType: 'blob',
    validateStatus: null,
    onUploadProgress: ({ progress = 0 }: AxiosProgressEvent) => onProgress(Math.floor(progress * 100)),
  })
  return new Response(data.size ? data : null, { status })
}

/** Only `fetch` keeps a file out of the browser's cache. Put together here, a large one would hold up the page. */
const download: Transfer = async (url, request, onProgress) => {
  const { status, body } = await fetch(url, request)
  let bytes = 0
  const counter = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(chunk, passedOn) {
      passedOn.enqueue(chunk)
      onProgress((bytes += chunk.length))
    },
  })
  return new Response(body && body.pipeThrough(counter), { status })
}

async function ask<Answer>(
  path: string,
  { method = 'GET', body, key, signal, seconds = 20, onProgress, keepsSignIn }: AdminRequestOptions = {},
  read: (response: Response) => Promise<Answer>,
): Promise<Answer> {
  const session = readAdminSession()
  // When another tab signs somebody else in, the screen of the one before stays for a moment.
  if (!session || session.claims.jti !== adminSignInId.value) throw signInIsOver(createHttpError(401))
  const { token } = session
  const isForm = body instanceof FormData
  const headers = new Headers({ Authorization: `Bearer ${token}` })
  if (body && !isForm) headers.set('Content-Type', 'application/json')
  if (key) headers.set('Idempotency-Key', key)

  async function send(signal: AbortSignal, extend: (more?: number) => void) {
    const request = {
      method,
      headers,
      body: isForm ? body : JSON.stringify(body),
      cache: 'no-store',
      redirect: 'error', // what administrators send is for this service alone
      signal,
    } as const
    const url = buildApiUrl(path)
    const response = await (onProgress
      ? (body ? upload : download)(url, request, amount => {
          extend(body ? undefined : Infinity)
          onProgress(amount)
        })
      : fetch(url, request))
    const { ok, status } = response
    const failure = ok ? null : createHttpError(status, parseJson(await response.text()))
    if (!isUnanswered(failure)) announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status })
    if (failure) throw failure
    return read(response)
  }

  try {
    const answer = await withDeadline(seconds * 1000, send, noReply, signal)
    if (readAdminSession()?.token !== token) throw signInIsOver()
    return answer
  } catch (error) {
    if ([401, 423].includes(statusOf(error)) && !keepsSignIn) invalidateAdminToken(token)
    if (readAdminSession()?.token !== token) throw signInIsOver(error)
    const isOwn = statusOf(error) || isCancellationError(error) || isUnreadable(error)
    const failure = isOwn ? error : noReply()
    if (isUnanswered(failure)) {
      announceConnectivity(API_CONNECTIVITY_FAILURE_EVENT, { code: 'ERR_NETWORK', method })
    }
    throw failure
  }
}
