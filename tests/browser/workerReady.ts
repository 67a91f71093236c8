import type { Page } from '@playwright/test'

/** Until the worker has taken the page over: on a first visit it has it loaded once more. */
export const workerReady = (page: Page) =>
  page.waitForFunction(() => {
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return navigator.serviceWorker.controller && visit?.type === 'reload' && visit.loadEventEnd
  })
