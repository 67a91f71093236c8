import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { isTyping } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { parseAuthenticator, parseProtection, parseRecoveryCodes } from './twoFactorContracts'
import { useTwoFactor } from './useTwoFactor'

const codes = Array.from({ length: 10 }, (_, i) => `0123456${i}-89ABCDEF-01234567-89ABCDEF`)
const key = { otpauthUrl: 'otpauth://totp/Kivrel:vera?secret=ABCD', secret: 'ABCD' }

it.each([
  ['nine recovery codes', parseRecoveryCodes, { recoveryCodes: codes.slice(1) }],
  ['two equal ones', parseRecoveryCodes, { recoveryCodes: [...codes.slice(1), codes[1]] }],
  ['one in small letters', parseRecoveryCodes, { recoveryCodes: codes.map(code => code.toLowerCase()) }],
  ['a key that counts', parseAuthenticator, { ...key, otpauthUrl: 'otpauth://hotp/Kivrel?secret=ABCD' }],
  ['an address without its key', parseAuthenticator, { ...key, secret: '' }],
])('refuses %s', (_, parse, reply) => expect(() => parse(reply)).toThrow('ADMIN_TWO_FACTOR_CONTRACT_INVALID'))

it('takes for on only what the service calls so', () =>
  expect(parseProtection({ enabled: 'true', recoveryCodesRemaining: '10' })).toEqual({
    isOn: false,
    codesLeft: 0,
    replaceableUntil: 0,
  }))

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(logger, 'warn').mockReturnValue()
  const { token, admin } = testSignInReply()
  storeAdminSession(token, admin)
})

/** The card of somebody whose service answers one after another. */
async function open(...replies: object[]) {
  const fetch = stubService(async () => answer(200, { success: true, ...replies.shift() })())
  const changed = vi.fn()
  const page = effectScope()
  const card = page.run(() => useTwoFactor(changed))!
  await vi.advanceTimersByTimeAsync(0)
  return { fetch, changed, page, card }
}
const on = { enabled: true, recoveryCodesRemaining: 9 }

it('lets people replace the authenticator only as long as the service does', async () => {
  const { card } = await open({ ...on, recoverySetupExpiresInSeconds: 300 })
  await vi.advanceTimersByTimeAsync(299_000)
  expect(card.isReplaceable.value).toBe(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(card.isReplaceable.value).toBe(false)
})

it('learns from the service what has become of a step whose reply was lost', async () => {
  const { fetch, changed, card } = await open(on)
  card.go({ name: 'disable' })
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  card.send()
  await vi.advanceTimersByTimeAsync(0)
  expect([card.step.value, card.mistake.value, card.news.value]).toEqual([null, '', 'success.disabled'])
  expect(changed).toHaveBeenCalledExactlyOnceWith(false)
})

it('sends nobody for new recovery codes while another tab shows those that count', async () => {
  const { fetch, card } = await open({ enabled: false }, { ...on, recoveryCodesRemaining: 10 })
  card.go({ name: 'password' })
  fetch.mockImplementationOnce(answer(409, { success: false }))
  card.send()
  await vi.advanceTimersByTimeAsync(0)
  expect([card.step.value, card.mistake.value, card.news.value]).toEqual([null, '', 'success.enabled'])
})

it('keeps a new release from reloading the page while codes are shown that nobody sees again', async () => {
  const { fetch, card } = await open({ enabled: false })
  card.go({ name: 'scan', authenticator: key })
  fetch.mockImplementationOnce(answer(200, { success: true, recoveryCodes: codes }))
  card.send()
  await vi.advanceTimersByTimeAsync(0)
  expect([card.step.value, isTyping()]).toEqual([{ name: 'codes', codes }, true])
  card.go(null)
  expect(isTyping()).toBe(false)
})

it('tells whoever has left the page that nobody has seen the new codes', async () => {
  const { fetch, page, card } = await open(on)
  card.go({ name: 'recovery' })
  fetch.mockImplementationOnce(answer(200, { success: true, recoveryCodes: codes }))
  card.send()
  page.stop()
  await vi.advanceTimersByTimeAsync(0)
  const said = useToast().toasts.value.map(({ message }) => message)
  expect(said).toEqual([expect.stringContaining('вы их не увидели')])
})
