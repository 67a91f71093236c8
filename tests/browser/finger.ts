import type { Page } from '@playwright/test'

/** For a press where the one before has changed something: people look at that first. */
export const afterALook = { delay: 500 }

/** A finger that stays on the screen until it is lifted. */
export async function putFinger(page: Page, x: number, y: number) {
  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x, y })
  return {
    async slideLeft(distance: number) {
      for (let left = 10; left <= distance; left += 10) await touch('touchMove', { x: x - left, y })
    },
    async slideUp(distance: number) {
      for (let up = 10; up <= distance; up += 10) await touch('touchMove', { x, y: y - up })
    },
    lift: () => touch('touchEnd'),
  }
}
