import { createPinia, setActivePinia } from 'pinia'
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { isTyping } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { settings } from '@/settings'
import { usePhoneVerification } from './usePhoneVerification'

const link = {
  botLink: `https://${settings.telegramHost}/KivrelBot?start=${'a'.repeat(43)}`,
  botUsername: '@KivrelBot',
}
const spyOnStatus = () => vi.spyOn(apiService, 'getTelegramVerificationStatus')
const spyOnBegin = () => vi.spyOn(apiService, 'startTelegramVerification')
let status: ReturnType<typeof spyOnStatus>
let begin: ReturnType<typeof spyOnBegin>
const answer = (verified: boolean, phoneVerified: boolean) => ({
  success: true,
  data: { verified, phoneVerified },
})
const whenVerified = vi.fn()
const openWindow = vi.fn()
let scope = effectScope()

async function start(expiresIn: unknown = 900, person = {}) {
  useAuthStore().user = { id: 'anna', phone: '+79000000001', ...person }
  begin.mockResolvedValue({ success: true, data: { ...link, expiresIn } })
  const verification = scope.run(() => usePhoneVerification(whenVerified))!
  await verification.start()
  return verification
}

beforeEach(() => {
  vi.useFakeTimers()
  whenVerified.mockReset()
  openWindow.mockReset()
  vi.stubGlobal('open', openWindow)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setActivePinia(createPinia())
  const auth = useAuthStore()
  vi.spyOn(auth, 'refreshUser').mockResolvedValue(null)
  vi.spyOn(auth, 'keepProfile').mockResolvedValue()
  useToast().clearAll()
  status = spyOnStatus().mockResolvedValue(answer(false, false))
  begin = spyOnBegin()
  scope = effectScope()
})
afterEach(() => scope.stop())

it('asks until the number is confirmed, whatever becomes of single questions', async () => {
  status.mockRejectedValueOnce(codedError('ERR_NETWORK'))
  const verification = await start()
  expect(isTyping(), 'no reload ends it').toBe(true)
  await vi.advanceTimersByTimeAsync(3000)
  expect(verification.remark).toContain('Нет связи с сервером')
  await vi.advanceTimersByTimeAsync(3000)
  expect(verification.remark).toContain('Откройте бота')
  status.mockResolvedValueOnce(answer(true, true))
  await vi.advanceTimersByTimeAsync(3000)
  expect([verification.attempt, verification.remark]).toEqual([null, ''])
  expect(whenVerified).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(status).toHaveBeenCalledTimes(3)
})

it.each([
  ['Telegram knows them by another number', {}, answer(true, false), 'телефон ещё не подтверждён'],
  ['Telegram was linked before', { telegram_verified: true }, answer(true, false), 'Откройте бота'],
  ['only the number was confirmed before', { phone_verified: true }, answer(false, true), 'Откройте бота'],
])('says how far it is when %s', async (_, person, reply, text) => {
  status.mockResolvedValue(reply)
  const verification = await start(900, person)
  await vi.advanceTimersByTimeAsync(3000)
  expect(verification.remark).toContain(text)
  expect(verification.attempt).not.toBeNull()
})

it('waits for the number again when it is begun anew after Telegram has been linked', async () => {
  const auth = useAuthStore()
  vi.mocked(auth.keepProfile).mockImplementation(async changes => void Object.assign(auth.user!, changes))
  status.mockResolvedValue(answer(true, false))
  const verification = await start()
  await vi.advanceTimersByTimeAsync(3000)
  expect(verification.isIncomplete).toBe(true)
  await verification.restart()
  await vi.advanceTimersByTimeAsync(3000)
  expect(verification.isWaiting).toBe(true)
})

it('ends with its link, and begins anew with another one', async () => {
  const verification = await start('30')
  await vi.advanceTimersByTimeAsync(29_000)
  expect(verification.attempt?.botUsername).toBe('KivrelBot')
  await vi.advanceTimersByTimeAsync(1000)
  expect([verification.attempt, verification.remark]).toEqual([
    null,
    expect.stringContaining('Ссылка истекла'),
  ])
  await verification.start()
  expect(verification.attempt).not.toBeNull()
})

it('ends with the sign-in, without a toast', async () => {
  status.mockRejectedValue(createHttpError(401))
  const verification = await start()
  await vi.advanceTimersByTimeAsync(3000)
  expect([verification.attempt, verification.remark]).toEqual([
    null,
    expect.stringContaining('Сессия Kivrel'),
  ])
  expect(useToast().toasts.value).toEqual([])
})

it('tells whoever asks for the state, and asks nothing more once it is given up', async () => {
  const verification = await start()
  await verification.checkNow()
  expect(useToast().toasts.value).toMatchObject([{ title: '⏳ Ожидаем подтверждения' }])
  verification.stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(status).toHaveBeenCalledOnce()
})

it.each([
  ['a number to confirm', { phone: '' }, {}, 'Сначала укажите номер', 0],
  ['a link to our own bot', {}, { botUsername: 'OtherBot' }, 'некорректную ссылку', 1],
])('does not begin without %s', async (_, person, otherLink, text, asked) => {
  useAuthStore().user = { id: 'anna', phone: '+79000000001', ...person }
  begin.mockResolvedValue({ success: true, data: { ...link, ...otherLink } })
  const verification = scope.run(() => usePhoneVerification())!
  await verification.start()
  expect([verification.attempt, verification.remark]).toEqual([null, expect.stringContaining(text)])
  expect(begin).toHaveBeenCalledTimes(asked)
  expect(openWindow).not.toHaveBeenCalled()
})

const tab = (href: string | null) => {
  const location = { href, replace: vi.fn() }
  if (href === null) Object.defineProperty(location, 'href', { get: () => expect.fail('of another origin') })
  return { closed: false, opener: window, location }
}

it.each([
  ['the messenger has taken the link', tab(null), [0, 0]],
  ['nobody has taken it', tab('about:blank'), [1, 0]],
  ['the browser refuses a new tab', null, [0, 1]],
])('leads to the bot when %s', async (_, opened, [ledOn, openedAnew]) => {
  openWindow.mockReturnValueOnce(opened)
  await start()
  expect(openWindow.mock.lastCall![0]).toMatch(/^tg:/)
  await vi.advanceTimersByTimeAsync(500)
  expect(opened?.location.replace.mock.calls.length ?? 0).toBe(ledOn)
  const onTheWeb = openWindow.mock.calls.filter(([address]) => address === link.botLink)
  expect(onTheWeb).toHaveLength(openedAnew!)
})
