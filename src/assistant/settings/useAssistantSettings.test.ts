import 'fake-indexeddb/auto'
import { flushPromises } from '@vue/test-utils'
import { AxiosError, type AxiosResponse } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { clearAll } from '@/server/device/deviceDatabase'
import { logger } from '@/server/logger'
import { acceptEnvelope, resume } from '../delivery/deliveryClient'
import { testEnvelope } from '../delivery/testEnvelope'
import * as wiping from '../delivery/wiping'
import { testStatus } from './testStatus'
import { useAssistantSettings, type SettingsChange } from './useAssistantSettings'

const ANNA = '00000000-0000-4000-8000-000000000001'
const OFF = { preferences: { assistantEnabled: false }, authorized: { assistantEnabled: false } }
const replyOf = (changes = {}) => ({ assistant: testStatus(changes) })
const refusal = (code: string, status = 409) =>
  new AxiosError('', 'ERR_BAD_REQUEST', undefined, {}, { status, data: { code } } as AxiosResponse)

const read = vi.fn(async (): Promise<unknown> => replyOf())
const send = vi.fn(async (): Promise<unknown> => replyOf())
const hide = vi.fn()

beforeEach(async () => {
  vi.spyOn(apiService, 'acknowledgeAssistantDelivery').mockRejectedValue(new AxiosError('', 'ERR_NETWORK'))
  claimAuthToken(testToken({ id: ANNA }))
  await clearAll()
  vi.spyOn(apiService, 'getAssistantStatus').mockImplementation(read)
  vi.spyOn(apiService, 'updateAssistantPreferences').mockImplementation(send)
  vi.spyOn(apiService, 'purgeAssistantPreferences').mockResolvedValue(replyOf(OFF))
  for (const mock of [read, send, hide]) mock.mockReset()
})

/** The settings as a card opens them, and what became of a change. */
async function open() {
  const settings = useAssistantSettings({ ownerUserId: ANNA, hide })
  await flushPromises()
  const change = async (key: SettingsChange['key'], value: boolean) => {
    await settings.saving.send({ key, value })
    return settings.saving.error.value || settings.outcome.value
  }
  return { ...settings, change }
}
const savedAnswers = async () => (await resume(ANNA)).deliveries.length

it('wipes the answers kept here before it switches the assistant, and takes new ones in once it is on', async () => {
  await acceptEnvelope(ANNA, testEnvelope())
  const { change } = await open()
  send.mockImplementationOnce(async () => {
    expect([hide.mock.calls.length, await savedAnswers()]).toEqual([1, 0])
    return replyOf(OFF)
  })
  expect(await change('assistant', false)).toBe('saved')
  await expect(acceptEnvelope(ANNA, testEnvelope())).rejects.toThrow('PRIVACY_FENCED')

  send.mockResolvedValue(replyOf())
  expect(await change('assistant', true)).toBe('saved')
  await acceptEnvelope(ANNA, testEnvelope())
  expect(await change('history', false)).toBe('saved')
  expect(await savedAnswers()).toBe(1)
})

it('withdraws consent also where the answers can’t be wiped, and says that they may be left', async () => {
  vi.spyOn(wiping, 'purgePlaintext').mockRejectedValue(new DOMException('', 'QuotaExceededError'))
  const { change, status, outcome } = await open()
  expect(await change('all', true)).toMatch('Не удалось сохранить')
  expect(send).not.toHaveBeenCalled()

  send.mockResolvedValue(replyOf(OFF))
  expect(await change('assistant', false)).toMatch('могли остаться')
  expect(status.value!.preferences.assistantEnabled).toBe(false)
  expect(await change('purge', false)).toMatch('могли остаться')
  expect(outcome.value).toBe('purged')
})

it('shows what another device has chosen, and repeats nothing by itself', async () => {
  const { change, status } = await open()
  send.mockRejectedValue(refusal('ASSISTANT_PREFERENCE_CONFLICT'))
  read.mockResolvedValue(replyOf({ preferences: { voiceEnabled: false } }))
  expect(await change('history', false)).toMatch('на другом устройстве')
  expect(status.value!.preferences).toMatchObject({ voiceEnabled: false, historyEnabled: true })
  expect(send).toHaveBeenCalledTimes(1)
})

it('takes a change for done whose first reply was lost', async () => {
  const { change } = await open()
  send.mockRejectedValueOnce(new AxiosError('', 'ERR_NETWORK'))
  expect(await change('history', false)).toMatch('Не удалось сохранить')
  send.mockRejectedValueOnce(refusal('ASSISTANT_PREFERENCE_CONFLICT'))
  read.mockResolvedValue(replyOf({ preferences: { historyEnabled: false } }))
  expect(await change('history', false)).toBe('saved')
})

it.each([
  ['ASSISTANT_CONSENT_REQUIRED', 'подтвердить актуальные условия'],
  ['ASSISTANT_SESSION_REVOKED', 'Войдите снова'],
  ['ASSISTANT_ENTITLEMENT_REQUIRED', 'Доступ не удалось проверить'],
  ['SOMETHING_ELSE', 'Не удалось сохранить'],
])('says why the service has refused with %s, and shows what holds', async (code, words) => {
  const { change, status } = await open()
  send.mockRejectedValue(refusal(code, 403))
  expect(await change('voice', false)).toMatch(words)
  expect(status.value!.preferences.voiceEnabled).toBe(true)
})

it('allows nothing while the service can’t say what is allowed', async () => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  const { load, status, state } = await open()
  read.mockResolvedValue({ assistant: { ...testStatus(), revision: 'odd' } })
  await load()
  expect([status.value, state.value]).toEqual([null, 'error'])
})
