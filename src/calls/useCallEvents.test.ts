import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCallEvents } from './useCallEvents'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

it.each(['call:ended', 'call:timeout'])('looks after %s who has called meanwhile', event => {
  const findIncomingCall = vi.fn()
  effectScope().run(() => useCallEvents(findIncomingCall))
  live[event]!({ callId: '1' })
  expect(findIncomingCall).toHaveBeenCalledOnce()
})
