import type { Page } from '@playwright/test'
import type { TestService } from './service'
import { storeFirst } from './storeFirst'

/** Signs an administrator in, in the browser of a page; a driver who is signed in there stays so. */
export async function signInAdmin(page: Page, service: TestService, username = 'admin') {
  const { admin, token } = await service.adminSession(username)
  await storeFirst(page.context(), service.origin, { admin: JSON.stringify(admin), adminToken: token })
  return admin
}
