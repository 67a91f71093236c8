import { expect, it } from 'vitest'
import { snapPipToCorner } from './useSmallPicture'

const pip = { width: 144, height: 192 }
const room = { width: 390, height: 660 }

it.each([
  ['near the corner at the top', { x: 40, y: 112 }, { x: 16, y: 80 }],
  ['near the corner at the bottom', { x: 230, y: 420 }, { x: 230, y: 452 }],
  ['too far from any corner', { x: 52, y: 128 }, { x: 52, y: 128 }],
])('a small picture that is let go %s', (_, place, rest) =>
  expect(snapPipToCorner(place, pip, room)).toEqual(rest),
)
