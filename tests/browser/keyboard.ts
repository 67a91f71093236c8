import type { Locator, Page } from '@playwright/test'
import { expect } from './fixtures'

/** How a control shows that it has the focus, and what lies on it. */
const describeFocus = () => {
  const focused = document.activeElement
  if (!focused || focused === document.body) return 'nowhere'
  const { x, y, width, height } = focused.getBoundingClientRect()
  const top = document.elementFromPoint(x + width / 2, y + height / 2)
  // Fields show it by their frame, switches by what is drawn beside them.
  const frame = focused.closest('.field-box, .writing-field, .switch') ?? focused
  if (!frame.contains(top)) return 'out of sight'
  const isLit = [frame, ...frame.children].some(part => {
    const { outlineStyle, boxShadow } = getComputedStyle(part)
    return outlineStyle !== 'none' || boxShadow !== 'none'
  })
  return isLit ? 'in sight' : 'without a sign'
}

/** Whether no dialog lies before a control, and none is still leaving. */
const isFree = (control: Element) => {
  const dialogs = [...document.querySelectorAll('[aria-modal=true]')]
  const isLeaving = dialogs.some(dialog => dialog.closest('.overlay-leave-active'))
  return !isLeaving && (dialogs.at(-1)?.contains(control) ?? true)
}

/** The key that leads towards a control, until it has the focus. Whatever changes on a page, the focus is never lost. */
const keyTo = (control: Locator) =>
  control.evaluate(target => {
    const focused = document.activeElement
    if (target === focused) return null
    if (!focused || focused === document.body) throw new Error('Nothing has the focus')
    if (target.closest('[role=radiogroup], [role=tablist]')?.contains(focused)) return 'ArrowRight'
    const isBehind = focused.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_PRECEDING
    return isBehind ? 'Shift+Tab' : 'Tab'
  })

/** Steers a page by keys alone, and sees to it that the focus is always known. */
export function steer(page: Page) {
  const { keyboard } = page
  /** Only then nothing has the focus yet. */
  let isJustOpened = true

  /** From where the focus is to a control, as everybody does who can't point at it. */
  async function goTo(control: Locator) {
    await expect(control).toBeVisible()
    // A dialog that goes places the focus only then.
    await expect.poll(() => control.evaluate(isFree)).toBe(true)
    if (isJustOpened) await keyboard.press('Tab')
    isJustOpened = false
    // What has just come may still change.
    await expect(async () => {
      for (let stops = 0; stops < 50; stops++) {
        const key = await keyTo(control)
        if (!key) break
        await keyboard.press(key)
      }
      expect(await page.evaluate(describeFocus)).toBe('in sight')
    }).toPass({ timeout: 15_000 })
  }

  return {
    goTo,
    async press(name: string) {
      await goTo(page.getByRole('button', { name, exact: true }).last())
      await keyboard.press('Enter')
    },
    async follow(name: string | RegExp) {
      await goTo(page.getByRole('link', { name }).first())
      await keyboard.press('Enter')
    },
    async choose(name: string) {
      await goTo(page.getByRole('radio', { name }))
      await keyboard.press('Space')
    },
    async write(label: string, text: string) {
      // The button that shows a password is named after it.
      await goTo(page.getByLabel(label).and(page.locator('input, textarea')))
      await keyboard.press('ControlOrMeta+a')
      await keyboard.type(text)
    },
  }
}
