import { expect, type Page } from '@playwright/test'

/** Until the worker has taken over a page that is new here, and the reload is done that would follow out of sight. */
export async function workerReady(page: Page) {
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await page.reload()
}

/** Opens the application for the first time; gives the addresses that are loaded from then on. */
export async function visit(page: Page) {
  await page.goto('/login')
  await workerReady(page)
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  const loads: string[] = []
  page.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
  return loads
}
