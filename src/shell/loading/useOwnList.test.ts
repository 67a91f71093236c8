import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useOwnList } from './useOwnList'

afterEach(() => void vi.useRealTimers())

interface Entry {
  id: string
  state: string
}

/** A list whose replies come when the test says so. */
function open() {
  const lists: ((entries: Entry[]) => void)[] = []
  const fetch = () => new Promise<Entry[]>(resolve => lists.push(resolve))
  return { lists, list: effectScope().run(() => useOwnList(fetch, () => ''))! }
}

it('shows the list that is on its way before it loads again', async () => {
  vi.useFakeTimers()
  const { lists, list } = open()
  void list.reload()
  await vi.advanceTimersByTimeAsync(5000)
  expect(lists).toHaveLength(1)
  lists[0]!([{ id: 'help', state: 'waiting' }])
  await vi.advanceTimersByTimeAsync(0)
  expect([list.find('help')?.state, lists.length]).toEqual(['waiting', 2])
})

it.each([
  ['changes', 'driving', 'arrived'],
  ['goes', 'waiting', undefined],
])('an entry that %s is not brought back by a list that was already on its way', async (_, before, after) => {
  const { lists, list } = open()
  lists[0]!([{ id: 'help', state: before }])
  await vi.waitFor(() => expect(list.find('help')?.state).toBe(before))

  void list.reload()
  await vi.waitFor(() => expect(lists).toHaveLength(2))
  if (after) list.update('help', entry => (entry.state = after))
  else list.remove('help')
  lists[1]!([{ id: 'help', state: before }])
  await vi.waitFor(() => expect(lists).toHaveLength(3)) // what is true now
  expect(list.find('help')?.state).toBe(after)
})
