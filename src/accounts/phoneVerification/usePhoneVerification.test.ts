import { createPinia, setActivePinia } from 'pinia'
import { effectScope, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { usePhoneVerification } from './usePhoneVerification'

const link = {
  botLink: `https://telegram.invalid/KivrelBot?start=${'a'.repeat(43)}`,
  botUsername: '@KivrelBot',
}
const spyOnStatus = () => vi.spyOn(apiService, 'getTelegramVerificationStatus')
let status: ReturnType<typeof spyOnStatus>
const confirmed = (phoneVerified: boolean) => ({ success: true, data: { verified: true, phoneVerified } })
const verified = vi.fn()

function open(expiresIn: unknown) {
  vi.spyOn(apiService, 'startTelegramVerification').mockResolvedValue({
    success: true,
    data: { ...link, expiresIn },
  })
  const isOpen = ref(true)
  return { isOpen, ...effectScope().run(() => usePhoneVerification(isOpen, verified))! }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setActivePinia(createPinia())
  vi.spyOn(useAuthStore(), 'refreshUser').mockResolvedValue(null)
  status = spyOnStatus()
  verified.mockReset()
})

it('asks until the number is confirmed, whatever becomes of single questions', async () => {
  status.mockRejectedValueOnce(new Error('Network Error'))
  status.mockResolvedValueOnce(confirmed(false)).mockResolvedValueOnce(confirmed(true))
  const { isOpen } = open(900)
  await vi.advanceTimersByTimeAsync(8000)
  expect([isOpen.value, verified.mock.calls.length]).toEqual([true, 0])
  await vi.advanceTimersByTimeAsync(2000)
  expect([isOpen.value, verified.mock.calls.length]).toEqual([false, 1])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(status).toHaveBeenCalledTimes(3)
})

it('offers a new link when the old one has expired', async () => {
  status.mockResolvedValue(confirmed(false))
  const { link, error, start } = open('30')
  await vi.advanceTimersByTimeAsync(29_000)
  expect(link.value?.bot).toBe('KivrelBot')
  await vi.advanceTimersByTimeAsync(3000)
  expect([link.value, error.value]).toEqual([null, 'Ссылка истекла.'])
  await start()
  expect([link.value?.bot, error.value]).toEqual(['KivrelBot', ''])
})

it('asks nothing more once the dialog is closed', async () => {
  const { isOpen } = open(900)
  await vi.advanceTimersByTimeAsync(0)
  isOpen.value = false
  await vi.advanceTimersByTimeAsync(10_000)
  expect(status).not.toHaveBeenCalled()
})
