import { effectScope, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { useAdminList } from './useAdminList'

const SIZE = 2

/** A list of the service's, two on a page, and the screen that shows it. */
function open(...names: string[]) {
  const all = names.map(id => ({ id, seen: 0 }))
  const kind = ref('all')
  const words = ref('')
  const fetch = vi.fn(async (page: number) => {
    const found = all.filter(({ id }) => id.includes(words.value)).map(row => ({ ...row }))
    const rows = found.slice((page - 1) * SIZE, page * SIZE)
    return { rows, page, pages: Math.ceil(found.length / SIZE), total: found.length, kind: kind.value }
  })
  const screen = effectScope()
  const filters = { chosen: [kind], typed: () => words.value }
  const list = screen.run(() => useAdminList(fetch, filters, () => 'Не загружено'))!
  const shown = async (ms = 0) => {
    await vi.advanceTimersByTimeAsync(ms)
    return list.shown.value?.rows.map(({ id }) => id)
  }
  return { all, kind, words, fetch, screen, list, shown }
}

beforeEach(() => void vi.useFakeTimers())

it('begins anew with each filter, and lets people type first', async () => {
  const { kind, words, fetch, screen, list, shown } = open('anna', 'igor', 'inna', 'olga')
  await list.load(2)
  expect(await shown()).toEqual(['inna', 'olga'])
  kind.value = 'helpers'
  expect(await shown()).toEqual(['anna', 'igor'])
  expect(list.shown.value).toMatchObject({ page: 1, kind: 'helpers' })

  fetch.mockClear()
  for (const typed of ['n', 'nn']) {
    words.value = typed
    await shown(249)
  }
  expect(fetch).not.toHaveBeenCalled()
  expect(await shown(1)).toEqual(['anna', 'inna'])
  expect(fetch).toHaveBeenCalledTimes(1)

  words.value = 'ig'
  kind.value = 'all'
  expect(await shown()).toEqual(['igor'])
  await shown(250)
  expect(fetch, 'both in one question').toHaveBeenCalledTimes(2)

  words.value = ''
  screen.stop()
  await shown(250)
  expect(fetch).toHaveBeenCalledTimes(2)
})

it('shows at once what a change has made of a record, and the last page when its own has gone', async () => {
  const { all, list, shown } = open('anna', 'igor', 'olga')
  await list.load(2)
  list.put('olga', { id: 'olga', seen: 7 })
  expect(list.find('olga')).toEqual({ id: 'olga', seen: 7 })

  all.pop()
  list.put('olga', null)
  expect(list.shown.value?.rows).toEqual([])
  expect(await shown()).toEqual(['anna', 'igor'])
  expect(list.shown.value?.page).toBe(1)
})

it('asks the service whether a record is still the same, whatever has become of the page', async () => {
  const { all, fetch, list, shown } = open('anna', 'igor', 'olga')
  await shown()
  const igor = list.find('igor')!
  expect(await list.isUnchanged(igor)).toBe(true)
  all.unshift({ id: 'pavel', seen: 0 })
  expect(await list.isUnchanged(igor), 'moved to the next page').toBe(true)
  all.shift()
  all[1]!.seen = 1
  expect(await list.isUnchanged(igor)).toBe(false)
  expect(await list.isUnchanged(igor, ({ id }) => id)).toBe(true)
  fetch.mockRejectedValueOnce(new TypeError())
  await expect(list.isUnchanged(igor), 'not known').rejects.toThrow()
})
