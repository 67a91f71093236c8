import type { Page } from '@playwright/test'

/** From now on time stands still for a page whose clock is installed, but for what a test lets pass. */
export async function stopTime(page: Page) {
  const stop = async () => page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000)
  // On a busy machine that second may be over before the page hears of it. Its time stands by then.
  await stop().catch(stop)
}

/** Seconds pass for a page whose clock is installed. Whatever it sends in them has arrived at the service by then. */
export async function letPass(page: Page, seconds: number) {
  for (let second = 0; second < seconds; second++) {
    await page.clock.runFor(1000)
    await page.evaluate(() => fetch('/favicon-16.png', { cache: 'no-store' }))
  }
}
