import { expect, type Page } from '@playwright/test'

/** Until the worker has taken the page over: on a first visit it has it loaded once more. */
export const workerReady = (page: Page) =>
  page.waitForFunction(() => {
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return navigator.serviceWorker.controller && visit?.type === 'reload' && visit.loadEventEnd
  })

/** Opens the application for the first time; gives the addresses that are loaded from then on. */
export async function visit(page: Page) {
  await page.goto('/login')
  await workerReady(page)
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  const loads: string[] = []
  page.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
  return loads
}
