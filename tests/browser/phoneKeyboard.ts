import type { Page } from '@playwright/test'

/** The keyboard of a phone covers the page's end without making the page smaller. */
export const openKeyboard = (page: Page, covered: number) =>
  page.evaluate(height => {
    const view = visualViewport!
    Object.defineProperty(view, 'height', { value: innerHeight - height, configurable: true })
    view.dispatchEvent(new Event('resize'))
  }, covered)
