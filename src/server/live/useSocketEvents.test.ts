import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { stubSocketServer, type SocketServerStub } from './testLine'
import { useSocketEvents } from './useSocketEvents'
import { wsService } from './wsService'

vi.mock('../reports/errorReporter', () => ({}))
vi.mock('../sounds/soundService', () => ({}))

beforeEach(() => {
  vi.useFakeTimers()
  line = stubSocketServer()
  return () => {
    wsService.disconnect()
    vi.useRealTimers()
  }
})

let line: SocketServerStub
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

it.each([
  ['under its second name alone', [['response:accepted', 1, 0]], 1],
  [
    'under both names',
    [
      ['response:accepted', 1, 0],
      ['response_accepted', 1, 50],
    ],
    1,
  ],
  [
    'of two responses',
    [
      ['response:accepted', 1, 0],
      ['response_accepted', 2, 50],
    ],
    2,
  ],
  [
    'twice',
    [
      ['response_accepted', 1, 0],
      ['response_accepted', 1, 50],
    ],
    2,
  ],
  [
    'again later',
    [
      ['response:accepted', 1, 0],
      ['response_accepted', 1, 1001],
    ],
    2,
  ],
] as const)('hears of an acceptance that is told %s: %j', async (_, told, times) => {
  const hear = vi.fn()
  const screen = effectScope()
  screen.run(() => useSocketEvents({ response_accepted: hear }))
  await signIn('Igor')
  for (const [event, responseId, after] of told) {
    await vi.advanceTimersByTimeAsync(after)
    line.tell(event, { responseId })
  }
  screen.stop()
  expect(hear).toHaveBeenCalledTimes(times)
})
