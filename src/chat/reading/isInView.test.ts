import { afterEach, expect, it, vi } from 'vitest'
import { isInView } from './isInView'

function boxAt(top: number, height: number) {
  const element = document.createElement('div')
  vi.spyOn(element, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, top, 300, height))
  return element
}
const pointAt = (found: Element) => vi.fn((_x: number, _y: number) => found)
afterEach(() => vi.unstubAllGlobals())

it.each<[string, number, number, boolean]>([
  ['all of it is there', 200, 50, true],
  ['half of it is there', 75, 50, true],
  ['less than half is there', 74, 50, false],
  ['it fills the frame and is longer', 0, 5000, true],
  ['it lies under the keyboard', 500, 50, false],
  ['it is gone', 200, 0, false],
])('sees a message only when enough of it can be seen: %s', (_, top, height, expected) => {
  vi.stubGlobal('visualViewport', { offsetLeft: 0, offsetTop: 0, width: 300, height: 400 })
  const row = boxAt(top, height)
  document.elementFromPoint = pointAt(row)
  expect(isInView(row, boxAt(100, 600))).toBe(expected)
})

it('sees nothing that is covered', () => {
  document.elementFromPoint = pointAt(document.body)
  expect(isInView(boxAt(200, 50), boxAt(100, 600))).toBe(false)
})
