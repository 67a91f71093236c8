import type { Page } from '@playwright/test'
import { test as base } from './fixtures'

export { expect } from './fixtures'

/** For journeys that look at the road to the service itself, on pages that hold nothing else. */
export const test = base.extend<{
  /** Opens another tab of Anna's browser, in which she is signed in; a negative `expiresIn` gives an old token. */
  openRoad: (expiresIn?: number) => Promise<Page>
}>({
  client: 'parts',
  openRoad: async ({ context, signIn }, use) => {
    await use(async expiresIn => {
      const page = await context.newPage()
      if (context.pages().length === 1) await signIn(page, 'anna', { expiresIn })
      await page.goto('/tests/browser/serverLayer.html')
      await page.waitForFunction(() => 'road' in globalThis)
      return page
    })
  },
})
