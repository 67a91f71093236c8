import type { Page } from '@playwright/test'

/** Seconds pass for a page whose clock is installed. Whatever it sends in them has arrived at the service by then. */
export async function letPass(page: Page, seconds: number) {
  for (let second = 0; second < seconds; second++) {
    await page.clock.runFor(1000)
    await page.evaluate(() => fetch('/favicon-16.png', { cache: 'no-store' }))
  }
}
