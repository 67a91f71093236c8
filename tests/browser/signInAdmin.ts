import type { Page } from '@playwright/test'
import type { TestService } from './service'

/** Signs an administrator in, in the browser of a page; a driver who is signed in there stays so. */
export async function signInAdmin(page: Page, service: TestService, username = 'admin') {
  const { admin, token } = await service.adminSession(username)
  const { cookies, origins } = await page.context().storageState()
  const kept = origins.find(({ origin }) => origin === service.origin)?.localStorage ?? []
  const localStorage = [
    ...kept,
    { name: 'admin', value: JSON.stringify(admin) },
    { name: 'adminToken', value: token },
  ]
  await page.context().setStorageState({ cookies, origins: [{ origin: service.origin, localStorage }] })
  return admin
}
