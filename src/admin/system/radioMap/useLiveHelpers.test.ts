import { shallowRef } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import type { OnlineUserPosition } from './onlineUsers'
import { useLiveHelpers } from './useLiveHelpers'

let tell: (position: unknown) => void
vi.mock('./adminSocket', () => ({ useHelperPositionSocket: (hear: typeof tell) => void (tell = hear) }))
beforeEach(() => void vi.useFakeTimers())

function listen(isPulsing = true) {
  const people = shallowRef<ReadonlyMap<string, OnlineUserPosition>>(new Map())
  const [moved, pulse] = [vi.fn(), vi.fn()]
  return { people, moved, pulse, ...useLiveHelpers(people, { moved, pulse, isPulsing: () => isPulsing }) }
}
function drive(latitude: number, changes: object = {}) {
  tell({ helperId: '0123456789abcdef', latitude, longitude: 20, timestamp: 1, isSpoofed: false, ...changes })
  vi.advanceTimersByTime(100)
}

it('moves a helper with every position, but tells of it only now and then', () => {
  const { people, moved, pulse, received, feed } = listen()
  drive(54.1)
  vi.advanceTimersByTime(2000)
  drive(54.2)
  expect([received.value, moved.mock.calls.length, pulse.mock.calls.length, feed.value.length]).toEqual([
    2, 2, 1, 1,
  ])
  expect([...people.value.values()]).toMatchObject([{ name: '0123456789ab', lat: 54.2, isHelper: true }])

  vi.advanceTimersByTime(9000)
  drive(54.3)
  expect(pulse).toHaveBeenCalledTimes(2)
  expect(feed.value).toMatchObject([{ lat: 54.3 }, { lat: 54.1 }])
})

it('passes over what nobody vouches for, and keeps the last fifty lines', () => {
  const { pulse, received, feed } = listen(false)
  drive(54, { isSpoofed: true })
  drive(54, { timestamp: 'soon' })
  expect(received.value).toBe(0)
  for (let helper = 0; helper < 51; helper++) drive(54, { helperId: `helper ${helper}` })
  expect(feed.value).toHaveLength(50)
  expect(feed.value[0]!.id).toBe('helper 50')
  expect(pulse).not.toHaveBeenCalled()
})
