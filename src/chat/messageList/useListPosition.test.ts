import type { VirtualizerHandle } from 'virtua/vue'
import { nextTick, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { message } from '../conversation/testChat'
import { listRows } from './listRows'
import { useListPosition } from './useListPosition'

const written = (count: number) =>
  listRows(
    Array.from({ length: count }, (_, place) => message(`${place}`, place + 1)),
    null,
  )

function openList() {
  const rows = shallowRef(written(20))
  const scroller = document.createElement('div')
  Object.defineProperties(scroller, {
    clientHeight: { value: 500 },
    scrollHeight: { get: () => rows.value.length * 50 },
  })
  const list: Partial<VirtualizerHandle> = {
    viewportSize: 500,
    scrollOffset: 0,
    findItemIndex: offset => Math.floor(offset / 50),
    getItemOffset: place => place * 50,
    getItemSize: () => 50,
  }
  const position = useListPosition(rows, shallowRef(scroller), shallowRef(list as VirtualizerHandle))
  scroller.addEventListener('scroll', position.onScroll)
  return { rows, scroller, position }
}

it('leaves people where they have scrolled, though the browser has not told of it yet', async () => {
  const { rows, scroller, position } = openList()
  await position.goToEnd()
  expect(scroller.scrollTop).toBe(1050)

  scroller.scrollTop = 350
  rows.value = written(21)
  await vi.waitFor(() => expect(position.shown.value).toHaveLength(22))
  await nextTick()
  expect(scroller.scrollTop).toBe(350)
  expect(position.isFollowing.value).toBe(false)
})

it('stays at the first new message when those below it turn out to be higher', async () => {
  const { rows, scroller, position } = openList()
  await position.goTo({ key: rows.value[15]!.key, align: 'start' })
  scroller.dispatchEvent(new Event('scroll'))
  expect(position.isFollowing.value).toBe(false)
})
