import type { AxiosRequestConfig, RawAxiosRequestHeaders } from 'axios'
import { capturedTokenRequestConfig } from './requestErrors'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** False: never answered by the reply to an earlier GET that is still under way. */
    dedup?: boolean
    /** Repeated after a lost reply although the method changes something. */
    retrySafe?: boolean
    /** Repeated also when the service has failed over it, and not only when it couldn't be reached. */
    retryFaults?: boolean
    /** How often a lost request is repeated; 2 by itself. */
    retries?: number
    /** Repeated however long the earlier attempts took; by itself only within the time limit of one. */
    resetTimeout?: boolean
    /** A refused token is not renewed for this request. */
    skipAuthRefresh?: boolean
    /** Looks only whether the service can be reached: never logged or announced. */
    connectivityProbe?: boolean
  }
  interface InternalAxiosRequestConfig {
    sessionRevision?: number
    sessionScope?: 'public' | 'session' | 'explicit'
    startedAt?: number
    /** Already sent again with a renewed token. */
    _retry?: boolean
  }
}

export interface RequestOptions extends AxiosRequestConfig {
  headers?: RawAxiosRequestHeaders
}

export interface Abortable {
  signal?: AbortSignal
}

/* The words in which the endpoints say what a request holds and what is special about it. */

export const query = (params: object | undefined): RequestOptions => ({ params })
export const body = (data: object): RequestOptions => ({ data })
export const seconds = (limit: number): RequestOptions => ({ timeout: limit * 1000 })
/** The service recognises a repeated request by its key and carries it out once. */
export const keyed = (key: string): RequestOptions => ({ headers: { 'Idempotency-Key': key } })
/** Sent under a token that the caller has captured, where there is one. */
export const withToken = (authToken: string | undefined): RequestOptions =>
  authToken === undefined ? {} : capturedTokenRequestConfig(authToken)
export const anonymous: RequestOptions = { headers: { Authorization: null } }
/** Arrives also when the page is being closed. */
export const keepalive: RequestOptions = { fetchOptions: { keepalive: true } }
export const noRefresh: RequestOptions = { skipAuthRefresh: true }
export const noRetry: RequestOptions = { retries: 0 }
/** Comes from the service itself, whatever a browser or a machine on the way has kept. */
export const uncached: RequestOptions = { headers: { 'Cache-Control': 'no-cache', Pragma: 'no-cache' } }
/** Waits for no earlier GET of the same address. Browsers, too, would hold it back until that one is answered. */
export const unshared: RequestOptions = { dedup: false, headers: { 'Cache-Control': 'no-cache' } }
