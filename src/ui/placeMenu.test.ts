import { expect, it } from 'vitest'
import { placeMenu } from './placeMenu'

const menu = { width: 200, height: 300 }
const room = { width: 1000, height: 800 }
const button = (left: number, top: number) => ({ left, top, width: 48, height: 48 })
const point = (left: number, top: number) => ({ left, top, width: 0, height: 0 })

it.each([
  ['at a point', point(500, 100), room, [500, 100]],
  ['inside the window', point(990, 790), room, [788, 488]],
  ['below a button', button(100, 20), room, [100, 72]],
  ['by the right edge of a button on the right', button(900, 20), room, [748, 72]],
  ['above a button near the bottom', button(100, 740), room, [100, 436]],
  ['at the margin of a window that is too small', point(50, 50), { width: 180, height: 200 }, [12, 12]],
])('stands %s', (_, opener, size, [left, top]) =>
  expect(placeMenu(opener, menu, size)).toEqual({ left, top }),
)
