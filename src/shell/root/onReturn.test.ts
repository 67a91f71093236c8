import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { onReturn } from './onReturn'

const phone = vi.hoisted(() => ({ addListener: vi.fn() }))
vi.mock('@/lib/nativeShell', () => ({ isNativeShell: () => true, nativePlugin: () => phone }))

it.each([
  ['with its scope', (_end: () => void, stop: () => void) => stop()],
  ['when told to', (end: () => void) => end()],
])('hears of every return, and ends %s, on the phone as soon as that answers', async (_, finish) => {
  const remove = vi.fn()
  let answer = (_: { remove(): void }) => {}
  phone.addListener.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const returned = vi.fn()
  const scope = effectScope()
  const end = scope.run(() => onReturn(returned))!
  const comeBack = () => {
    window.dispatchEvent(new Event('focus'))
    document.dispatchEvent(new Event('visibilitychange'))
  }

  comeBack()
  const [, hear] = phone.addListener.mock.lastCall!
  hear({ isActive: false })
  hear({ isActive: true })
  expect(returned).toHaveBeenCalledTimes(3)

  finish(end, () => scope.stop())
  comeBack()
  expect(returned).toHaveBeenCalledTimes(3)
  answer({ remove })
  await vi.waitFor(() => expect(remove).toHaveBeenCalled())
})
