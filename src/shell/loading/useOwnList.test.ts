import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useOwnList } from './useOwnList'

it.each([
  ['changes', 'driving', 'arrived'],
  ['goes', 'waiting', undefined],
])('an entry that %s is not brought back by a list that was already on its way', async (_, before, after) => {
  const lists: ((entries: { id: string; state: string }[]) => void)[] = []
  const list = effectScope().run(() =>
    useOwnList(
      () => new Promise<{ id: string; state: string }[]>(resolve => lists.push(resolve)),
      () => '',
    ),
  )!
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
