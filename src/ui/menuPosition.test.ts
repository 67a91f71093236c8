import { expect, it } from 'vitest'
import { menuPosition } from './menuPosition'

const menu = { width: 200, height: 300 }
interface Case {
  opener: Parameters<typeof menuPosition>[0]
  room?: Parameters<typeof menuPosition>[2]
  above?: boolean
}
const button = (left: number, top: number) => ({ left, top, width: 48, height: 48 })
const point = (left: number, top: number) => ({ left, top, width: 0, height: 0 })

it.each([
  ['at a point', { opener: point(500, 100) }, [500, 100]],
  ['inside the window', { opener: point(990, 790) }, [788, 488]],
  ['below a button', { opener: button(100, 20) }, [100, 72]],
  ['by the right edge of a button on the right', { opener: button(900, 20) }, [748, 72]],
  ['above a button near the bottom', { opener: button(100, 740) }, [100, 436]],
  ['above the middle of what it must not cover', { opener: button(500, 400), above: true }, [424, 96]],
  ['below that where there is no room above', { opener: button(500, 100), above: true }, [424, 152]],
  [
    'at the margin of a window that is too small',
    { opener: point(50, 50), room: { width: 180, height: 200 } },
    [12, 12],
  ],
])('stands %s', (_, { opener, room = { width: 1000, height: 800 }, above }: Case, [left, top]) =>
  expect(menuPosition(opener, menu, room, above)).toEqual({ left, top }),
)
