import { AxiosError } from 'axios'
import { expect, it } from 'vitest'
import { createCleanupError, createLoginAbortError, isAbortError, safeAuthErrorMetadata } from './authErrors'

const answered = (status: number, data: unknown) =>
  Object.assign(new Error('token=secret'), { code: 'ERR_BAD_REQUEST', response: { status, data } })

it.each([
  ['an answer', answered(403, { code: 'ACCOUNT_BLOCKED' }), { status: 403, code: 'ACCOUNT_BLOCKED' }],
  ['an answer without a code', answered(500, null), { status: 500, code: 'ERR_BAD_REQUEST' }],
  [
    'a code that could be anything',
    answered(400, { code: 'eyJhbGciOi-secret' }),
    { status: 400, code: null },
  ],
  ['an impossible status', answered(0, {}), { status: null, code: 'ERR_BAD_REQUEST' }],
  ['something thrown', undefined, { status: null, code: null }],
  [
    'a failed clean-up',
    createCleanupError('web_push_revoke'),
    { status: null, code: 'LOCAL_DATA_CLEANUP_FAILED', cleanupStage: 'web_push_revoke' },
  ],
  [
    'a clean-up that failed at an unknown stage',
    Object.assign(createCleanupError(), { cleanupStage: 'token=secret' }),
    { status: null, code: 'LOCAL_DATA_CLEANUP_FAILED' },
  ],
])('tells of %s only what may be logged', (_, error, metadata) => {
  expect(safeAuthErrorMetadata(error)).toEqual({ ...metadata, transportFailure: false })
})

it('tells a lost connection from an answer', () => {
  const lost = new AxiosError('Network Error', 'ERR_NETWORK', undefined, {})
  expect(safeAuthErrorMetadata(lost)).toEqual({ status: null, code: 'ERR_NETWORK', transportFailure: true })
})

it.each([
  [createLoginAbortError(), true],
  [{ code: 'err_canceled' }, true],
  [{ code: 'ERR_NETWORK' }, false],
  [null, false],
])('recognises a call that was given up: %o', (error, aborted) => expect(isAbortError(error)).toBe(aborted))
