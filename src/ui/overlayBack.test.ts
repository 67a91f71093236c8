import { afterEach, expect, it, vi } from 'vitest'
import { listen } from '@/lib/listen'
import { openOverlay, OVERLAY_BACK_EVENT, requestOverlayBack } from './overlayBack'

const closings: (() => void)[] = []
const asked: string[] = []

type Options = Partial<Parameters<typeof openOverlay>[0]> & { leavesIt?: boolean }

function open(name: string, options: Options = {}) {
  const overlay = openOverlay({ ...options, back: () => (asked.push(name), !options.leavesIt) })
  closings.push(overlay.close)
  return overlay
}

afterEach(() => {
  closings.splice(0).forEach(close => close())
  asked.length = 0
})

it.each([
  ['the newest', [{}, {}], ['1']],
  ['the next one when the newest leaves it alone', [{}, {}, { leavesIt: true }], ['2', '1']],
  ['a higher rank before anything newer', [{ rank: 2 }, { rank: 1 }, {}], ['0']],
  ['nobody', [], []],
])('asks %s', (_, overlays, expected) => {
  const screen = vi.fn()
  closings.push(listen(window, OVERLAY_BACK_EVENT, screen, { capture: true }))
  overlays.forEach((options, index) => open(String(index), options))

  expect(requestOverlayBack()).toBe(expected.length > 0)
  expect(asked).toEqual(expected)
  expect(screen).toHaveBeenCalledTimes(expected.length ? 0 : 1)
})

it('tells the overlay below when the topmost has closed, and asks it from then on', () => {
  const uncovered = vi.fn()
  open('below', { uncovered })
  const above = open('above')
  above.close()
  above.close()
  requestOverlayBack()
  expect(uncovered).toHaveBeenCalledOnce()
  expect(asked).toEqual(['below'])
})

it('puts what opens later in front, but never in front of a higher rank', () => {
  const [modal, dialog, picker] = [
    open('', { rank: 1, layer: 120 }),
    open('', { layer: 110 }),
    open('', { layer: 90 }),
  ]
  expect([modal, dialog, picker].map(overlay => overlay.layer)).toEqual([120, 110, 110])
  expect([modal, dialog, picker].map(overlay => overlay.isTop())).toEqual([true, false, false])
})
