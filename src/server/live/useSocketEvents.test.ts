import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { stubSocketServer, type SocketServerStub } from './testLine'
import { useSocketEvents } from './useSocketEvents'
import { wsService } from './wsService'

vi.mock('../reports/errorReporter', () => ({}))
vi.mock('../sounds/soundService', () => ({}))

let line: SocketServerStub
beforeEach(() => {
  vi.useFakeTimers()
  line = stubSocketServer()
  return () => {
    wsService.disconnect()
    vi.useRealTimers()
  }
})

async function signIn(person: string) {
  wsService.connect(person)
  await vi.advanceTimersByTimeAsync(100)
  line.accept()
}

it('listens as long as the component lives, through a change of sign-in', async () => {
  const load = vi.fn()
  const [screen, badge] = [effectScope(), effectScope()]
  for (const component of [screen, badge]) component.run(() => useSocketEvents({ friend_online: load }))
  await signIn('Anna')
  line.tell('friend_online', 1)
  wsService.disconnect()
  await signIn('Igor')
  line.tell('friend_online', 2)
  expect(load.mock.calls).toEqual([[1], [1], [2], [2]])

  badge.stop()
  line.tell('friend_online', 3)
  screen.stop()
  line.tell('friend_online', 4)
  expect(load.mock.calls.slice(4)).toEqual([[3]])
})

it('hears an event under either of its names', async () => {
  const hear = vi.fn()
  const screen = effectScope()
  screen.run(() => useSocketEvents({ response_accepted: hear }))
  await signIn('Igor')
  line.tell('response_accepted', 1)
  line.tell('response:accepted', 2)
  screen.stop()
  line.tell('response:accepted', 3)
  expect(hear.mock.calls).toEqual([[1], [2]])
})
