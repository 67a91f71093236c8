import { Capacitor } from '@capacitor/core'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useScreenOn } from './useScreenOn'

const phone = vi.hoisted((): string[] => [])
vi.mock('@capacitor/core', async original => ({
  ...(await original<object>()),
  registerPlugin: () => ({
    enable: async () => void phone.push('enable'),
    disable: async () => void phone.push('disable'),
  }),
}))

/** What a browser gives for the asking. */
class Lock {
  onrelease: (() => void) | null = null
  isHeld = true
  async release() {
    this.isHeld = false
    this.onrelease?.()
  }
}
const locks: Lock[] = []
let grant: () => void
const request = vi.fn(
  () =>
    new Promise(resolve => {
      const lock = new Lock()
      locks.push(lock)
      grant = () => resolve(lock)
    }),
)
vi.stubGlobal('navigator', { ...navigator, wakeLock: { request } })

const held = () => locks.map(({ isHeld }) => isHeld)
const settle = () => new Promise(resolve => setTimeout(resolve))
async function show(isShown: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(!isShown)
  document.dispatchEvent(new Event('visibilitychange'))
  await settle()
}

it('keeps the screen on as long as its page is in sight, whoever takes that back', async () => {
  const scope = effectScope()
  scope.run(useScreenOn)
  grant()
  await settle()
  await locks[0]!.release()
  grant()
  await settle()
  expect(held()).toEqual([false, true])

  await show(false)
  expect(held()).toEqual([false, false])
  await show(true)
  await show(false)
  grant() // too late
  await settle()
  expect(held()).toEqual([false, false, false])

  await show(true)
  grant()
  await settle()
  scope.stop()
  await settle()
  expect(held()).toEqual([false, false, false, false])
})

it('lets the phone’s screen turn off only when nobody needs it any more', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  const [map, call] = [effectScope(), effectScope()]
  map.run(useScreenOn)
  await settle()
  call.run(useScreenOn)
  call.stop()
  await settle()
  expect(phone).toEqual(['enable', 'enable'])
  map.stop()
  await settle()
  expect(phone).toEqual(['enable', 'enable', 'disable'])
})
