import type { Page } from '@playwright/test'

interface Watching {
  /** Pixels in each frame, upwards. */
  speed: number
  /** Ends when a message that begins like this is in the list, or after so many frames. */
  until?: string
  frames?: number
}

/**
 * Scrolls the messages of a chat like a finger would, and tells by how many pixels a row in sight has stood elsewhere
 * than the finger had put it. One frame may be seen half drawn, so a row must be found there twice.
 */
export const watchRows = (page: Page, watching: Watching): Promise<number[]> =>
  page.evaluate(async ({ speed, until, frames = 3000 }) => {
    const list = document.querySelector('[role=log]')!
    const drawn = () =>
      new Promise(resolve =>
        requestAnimationFrame(() => {
          const { port1, port2 } = new MessageChannel()
          port1.onmessage = resolve
          port2.postMessage('')
        }),
      )
    const { top, bottom } = list.getBoundingClientRect()
    const topOf = (row: Element) => row.getBoundingClientRect().top
    const rows = () => [...list.querySelectorAll('[data-chat-message-owner]')]
    const isThere = (text: string) => rows().some(row => row.textContent.trim().startsWith(text))
    const inSight = () =>
      rows().find(
        row => row.checkVisibility({ visibilityProperty: true }) && topOf(row) > top && topOf(row) < bottom,
      )

    const jumps: number[] = []
    let row: Element | undefined
    let expected = 0
    let wasOff = 0
    for (let frame = 0; frame < frames && !(until && isThere(until)); frame++) {
      const isGone = !row?.isConnected || topOf(row) > bottom
      if (isGone) {
        row = inSight()
        expected = row ? topOf(row) : 0
      }
      const before = list.scrollTop
      list.scrollBy(0, -speed)
      expected += before - list.scrollTop
      await drawn()
      const off = row?.isConnected ? Math.round(topOf(row) - expected) : 0
      // Browsers scroll by whole pixels.
      if (Math.abs(off) > 1 && off === wasOff) {
        jumps.push(off)
        expected += off
      }
      wasOff = off
    }
    return jumps
  }, watching)
