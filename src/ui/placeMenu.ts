interface Size {
  width: number
  height: number
}
type Area = Size & { left: number; top: number }

/** How far a menu stays from the edges, and from what has opened it. */
const MARGIN = 12
const GAP = 4

const within = (value: number, length: number, whole: number) =>
  Math.max(MARGIN, Math.min(value, whole - length - MARGIN))

/** Where a menu stands that a point or a button has opened: below it, above it where only there is room. */
export function placeMenu(opener: Area, menu: Size, room: Size) {
  const isPoint = !opener.width
  const isOnTheRight = opener.left + opener.width / 2 > room.width / 2
  const left = isOnTheRight && !isPoint ? opener.left + opener.width - menu.width : opener.left
  const below = opener.top + opener.height + (isPoint ? 0 : GAP)
  const above = opener.top - menu.height - GAP
  const fitsBelow = isPoint || below + menu.height + MARGIN <= room.height || above < MARGIN
  return {
    left: within(left, menu.width, room.width),
    top: within(fitsBelow ? below : above, menu.height, room.height),
  }
}
