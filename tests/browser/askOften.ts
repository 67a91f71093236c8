import type { Page } from '@playwright/test'

/**
 * What nobody tells live is asked for every ten or more seconds: by a page that opens after this every second. Its clock
 * can't be put forward for it: whatever is still on its way would be given up.
 */
export const askOften = (page: Page) =>
  page.addInitScript(() => {
    const { setInterval } = window
    Object.assign(window, {
      setInterval: (ask: () => void, pause: number) => setInterval(ask, pause < 10_000 ? pause : 1000),
    })
  })
