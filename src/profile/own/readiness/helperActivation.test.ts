import { beforeEach, expect, it, vi } from 'vitest'
import { reportHelperActivationCompleted } from './helperActivation'

const shell = vi.hoisted(() => ({ isNative: false }))
vi.mock('@/lib/nativeShell', () => ({ isNativeShell: () => shell.isNative }))
const session = { generation: 1, authToken: 'token', accountId: 'anna' }
vi.mock('@/server/auth/authStore', () => ({
  useAuthStore: () => ({ isAuthSessionCurrent: (asked: unknown) => asked === session }),
}))
const post = vi.fn(async (..._sent: unknown[]) => ({ success: true }))
vi.mock('@/server/api/client', () => ({ client: { post: (...sent: unknown[]) => post(...sent) } }))

const consent = (choice: string) =>
  localStorage.setItem('kivrel.optional-analytics.v1', JSON.stringify({ revision: 1, choice }))
const activation = (helperActivationReceipt: string) => ({
  success: true,
  enabled: true,
  confirmation: { success: true },
  response: { helperActivationReceipt },
})

beforeEach(() => {
  shell.isNative = false
  consent('accepted')
  post.mockClear()
})

it('passes the receipt on', async () => {
  const receipt = 'r'.repeat(2048)
  expect(await reportHelperActivationCompleted(activation(receipt), session)).toBe(true)
  expect(post).toHaveBeenCalledWith('/analytics-consent/helper-activation-completed', { receipt })
  post.mockRejectedValueOnce(new Error('offline'))
  expect(await reportHelperActivationCompleted(activation(receipt), session)).toBe(false)
})

it.each([
  ['without consent', () => consent('declined'), activation('r'), session],
  ['in the phone’s application', () => (shell.isNative = true), activation('r'), session],
  ['with an overlong receipt', () => {}, activation('r'.repeat(2049)), session],
  ['for another sign-in', () => {}, activation('r'), { ...session }],
  [
    'when it was overtaken',
    () => {},
    { ...activation('r'), confirmation: { success: true, superseded: true } },
    session,
  ],
])('sends nothing %s', async (_, prepare, result, begunUnder) => {
  prepare()
  expect(await reportHelperActivationCompleted(result, begunUnder)).toBe(false)
  expect(post).not.toHaveBeenCalled()
})
