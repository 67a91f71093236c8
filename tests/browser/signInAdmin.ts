import type { Page } from '@playwright/test'
import type { TestService } from './service'

/** Signs an administrator in, in the browser of a page; a driver who is signed in there stays so. */
export async function signInAdmin(page: Page, service: TestService, username = 'admin') {
  const { admin, token } = await service.adminSession(username)
  await page.goto('/icons/icon-192x192.png')
  const stored = { admin: JSON.stringify(admin), adminToken: token }
  await page.evaluate(stored => Object.assign(localStorage, stored), stored)
  return admin
}
