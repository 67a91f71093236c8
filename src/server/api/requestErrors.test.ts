import { AxiosError, CanceledError } from 'axios'
import { expect, it } from 'vitest'
import {
  createAuthSessionStaleError,
  isCanceledRequestError,
  isCapturedAuthSessionCurrent,
  isNetworkError,
  replyOfEarlierSignIn,
} from './requestErrors'

it.each([
  ['a request that was given up', new CanceledError(), 'canceled'],
  ['an aborted wait', new DOMException('', 'AbortError'), 'canceled'],
  ['a reply of an earlier sign-in', replyOfEarlierSignIn(), 'canceled'],
  ['a lost connection', new AxiosError('Network Error', 'ERR_NETWORK'), 'network'],
  ['a failed fetch', new TypeError('Failed to fetch'), 'network'],
  ['an answer', { code: 'ERR_NETWORK', response: { status: 500 } }, 'other'],
  ['a matter of an earlier sign-in', createAuthSessionStaleError(), 'other'],
  ['a broken reply', new TypeError('data is undefined'), 'other'],
  ['nothing', null, 'other'],
])('knows %s', (_, error, kind) => {
  expect([isCanceledRequestError(error), isNetworkError(error)]).toEqual([
    kind === 'canceled',
    kind === 'network',
  ])
})

const authSession = { accountId: 'anna' }
it.each([
  [{ authSession, sessionIsCurrent: true }, true],
  [{ authSession, isAuthenticated: true, currentAccountId: ' anna ' }, true],
  [{ authSession, isAuthenticated: true, currentAccountId: 'igor' }, false],
  [{ authSession, isAuthenticated: false, currentAccountId: 'anna' }, false],
  [{ authSession: { accountId: ' ' }, sessionIsCurrent: true }, false],
])('goes on only for the account that began: %j', (session, current) => {
  expect(isCapturedAuthSessionCurrent(session)).toBe(current)
})
