import type { Locator, Page } from '@playwright/test'
import { expect } from './fixtures'

/** How a control shows that it has the focus, and what lies on it. */
const describeFocus = () => {
  const focused = document.activeElement
  if (!focused || focused === document.body) return 'nowhere'
  const { x, y, width, height } = focused.getBoundingClientRect()
  const top = document.elementFromPoint(x + width / 2, y + height / 2)
  // Fields show it by their frame, switches by what is drawn beside them.
  const frame = focused.closest('.field-box, .switch') ?? focused
  if (!frame.contains(top)) return 'out of sight'
  const isLit = [frame, ...frame.children].some(part => {
    const { outlineStyle, boxShadow } = getComputedStyle(part)
    return outlineStyle !== 'none' || boxShadow !== 'none'
  })
  return isLit ? 'in sight' : 'without a sign'
}

/** Steers a page by keys alone, and sees to it that the focus is always known. */
export function steer(page: Page) {
  const { keyboard } = page
  /** Only then nothing has the focus yet. */
  let isJustOpened = true

  /** From where the focus is to a control, as everybody does who can't point at it. */
  async function goTo(control: Locator) {
    await expect(control).toBeVisible()
    if (isJustOpened) await keyboard.press('Tab')
    isJustOpened = false
    for (let stops = 0; stops < 40; stops++) {
      // Whatever has just changed has placed the focus on something, such as the heading of a new screen.
      await expect.poll(() => page.evaluate(describeFocus)).not.toBe('nowhere')
      const way = await control.evaluate(target => {
        const focused = document.activeElement
        if (target === focused) return null
        const group = target.closest('[role=radiogroup], [role=tablist]')
        if (group?.contains(focused)) return 'ArrowRight'
        const isBehind = focused!.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_PRECEDING
        return isBehind ? 'Shift+Tab' : 'Tab'
      })
      if (!way) return expect.poll(() => page.evaluate(describeFocus)).toBe('in sight')
      await keyboard.press(way)
    }
    throw new Error(`No way leads to ${control.toString()}`)
  }

  return {
    goTo,
    async press(name: string) {
      await goTo(page.getByRole('button', { name, exact: true }).last())
      await keyboard.press('Enter')
    },
    async follow(name: string) {
      await goTo(page.getByRole('link', { name }).first())
      await keyboard.press('Enter')
    },
    async choose(name: string) {
      await goTo(page.getByRole('radio', { name }))
      await keyboard.press('Space')
    },
    async write(label: string, text: string) {
      await goTo(page.getByLabel(label))
      await keyboard.press('ControlOrMeta+a')
      await keyboard.type(text)
    },
  }
}
