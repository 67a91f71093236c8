import { Capacitor } from '@capacitor/core'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { createResendKey } from './resendKey'

it('gives the same content the same key until it is forgotten', () => {
  const key = createResendKey()
  const first = key.of('a jam')
  expect(key.of('a jam')).toBe(first)
  key.forget()
  const keys = [first, key.of('a jam'), key.of('ice'), key.of('a jam')]
  expect(new Set(keys).size).toBe(4)
})

it('is still known when the phone has ended the application, as the text is that it belongs to', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  const key = createResendKey(undefined, 'letter').of('a jam')
  await nextTick()
  sessionStorage.clear()
  vi.resetModules()
  const { createResendKey: createAfterwards } = await import('./resendKey')
  expect(createAfterwards(undefined, 'letter').of('a jam')).toBe(key)
})
