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

/**
 * Where a menu stands that a point or a button has opened: below it, or above it where only there is room. One that
 * belongs above stands over the middle of its opener.
 */
export function menuPosition(opener: Area, menu: Size, room: Size, belongsAbove = false) {
  const middle = opener.left + opener.width / 2
  const below = opener.top + opener.height + (opener.height && GAP)
  const above = opener.top - GAP - menu.height
  const fitsAbove = above >= MARGIN
  const fitsBelow = below + menu.height + MARGIN <= room.height
  const isAbove = fitsAbove && opener.height && (belongsAbove || !fitsBelow)

  const isOnTheRight = opener.width && middle > room.width / 2
  const beside = isOnTheRight ? opener.left + opener.width - menu.width : opener.left
  return {
    left: within(belongsAbove ? middle - menu.width / 2 : beside, menu.width, room.width),
    top: within(isAbove ? above : below, menu.height, room.height),
  }
}
