import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { pause } from '@/lib/pause'
import { wsService } from '@/server/live/wsService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useOwnList, type ListCache } from './useOwnList'

interface Entry {
  id: string
  state: string
}

/** A list whose replies come when the test says so. */
function open(kept?: ListCache<Entry>) {
  const lists: ((entries: Entry[]) => void)[] = []
  const fetch = () => new Promise<Entry[]>(resolve => lists.push(resolve))
  return { lists, list: effectScope().run(() => useOwnList(fetch, { kept }))! }
}

it('asks again while a list is on its way, and shows the newest that has come', async () => {
  const { lists, list } = open()
  for (const asked of [2, 3]) {
    void list.reload()
    await vi.waitFor(() => expect(lists).toHaveLength(asked), 5000)
  }
  const states = []
  for (const [number, state] of [
    [1, 'driving'],
    [0, 'waiting'],
    [2, 'arrived'],
  ] as const) {
    lists[number]!([{ id: 'help', state }])
    await Promise.resolve()
    states.push(list.find('help')?.state)
  }
  expect(states).toEqual(['driving', 'driving', 'arrived'])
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

it('a list that was on its way takes nothing back of what others do, and is asked for again where only it can tell', async () => {
  const { lists, list } = open()
  const say = (state: string) => list.hear(entries => entries.map(entry => ({ ...entry, state })))
  say('arrived')
  lists[0]!([{ id: 'help', state: 'driving' }])
  await vi.waitFor(() => expect(list.find('help')?.state).toBe('arrived'))
  say('done')
  expect(list.find('help')?.state).toBe('done')
  await pause(400)
  expect(lists).toHaveLength(1)

  list.hear(() => null)
  await vi.waitFor(() => expect(lists).toHaveLength(2))
  list.hear(() => null)
  lists[1]!([{ id: 'help', state: 'rated' }])
  await vi.waitFor(() => expect(lists).toHaveLength(3))
  expect(list.find('help')?.state).toBe('rated')
  lists[2]!([])
  await pause(400)
  expect(lists).toHaveLength(3)
})

it.each([
  ['first', 'dabc', 'edabc'],
  ['last', 'abcd', 'abcde'],
] as const)('lets newcomers come %s, and nobody else moves', async (newcomers, renewed, added) => {
  const list = (ids: string) => [...ids].map(id => ({ id, state: '' }))
  const fetch = vi.fn(async () => list('abc'))
  const { entries, reload, add } = effectScope().run(() => useOwnList(fetch, { newcomers }))!
  const order = () => entries.value.map(({ id }) => id).join('')
  await vi.waitFor(() => expect(order()).toBe('abc'))

  fetch.mockResolvedValue(list('cdba'))
  await reload()
  expect(order()).toBe(renewed)
  add({ id: 'e', state: '' })
  expect(order()).toBe(added)
})

it('begins with what the device keeps, and keeps what it shows', async () => {
  let kept: Entry[] = [{ id: 'kept', state: 'old' }]
  const write = async (entries: Entry[]) => void (kept = JSON.parse(JSON.stringify(entries)))
  const { lists, list } = open({ read: async () => kept, write })
  await vi.waitFor(() => expect(list.find('kept')).toBeDefined())
  expect(list.state.value).toBe('loading')

  const loaded = ['help', 'chat'].map(id => ({ id, state: 'new' }))
  lists[0]!(loaded)
  await vi.waitFor(() => expect(kept).toEqual(loaded))
  list.update('help', entry => (entry.state = 'muted'))
  list.remove('chat')
  expect(kept).toEqual([{ id: 'help', state: 'muted' }])
})

it('takes the same list for news only when somebody has a reason to ask', async () => {
  vi.useFakeTimers()
  const fetch = vi.fn(async () => [{ id: 'help', state: 'driving' }])
  const list = effectScope().run(() => useOwnList(fetch))!
  const after = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return list.entries.value
  }
  const first = await after(0)
  expect(await after(11)).toBe(first)
  expect(fetch).toHaveBeenCalledTimes(2)

  void list.reload()
  expect(await after(1)).not.toBe(first)
  list.update('help', entry => (entry.state = 'arrived'))
  expect((await after(10))[0], 'what the service says in the end').toMatchObject({ state: 'driving' })
  vi.useRealTimers()
})

it('asks again after the service broke down, also while the live connection stands', async () => {
  vi.useFakeTimers()
  vi.spyOn(wsService, 'isConnected', 'get').mockReturnValue(true)
  const fetch = vi.fn(async () => [{ id: 'help' }]).mockRejectedValueOnce(createHttpError(500))
  const list = effectScope().run(() => useOwnList(fetch))!
  await vi.advanceTimersByTimeAsync(11_000)
  expect(list.entries.value).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(fetch).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
