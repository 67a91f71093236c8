import { vi } from 'vitest'
import { testToken } from '@/server/auth/testToken'

let signIns = 0

/** What the service gives at an administrator's sign-in; every token is a new one. */
export function testSignInReply(changes: object = {}) {
  const admin = { id: 42, username: 'olga', role: 'super_admin', permissions: {}, ...changes }
  return { admin, token: testToken({ adminId: String(admin.id), jti: `sign-in ${++signIns}` }) }
}

/** Leaves the session in the storage as another tab would. */
export function storeAsOtherTab({ admin, token }: ReturnType<typeof testSignInReply>) {
  localStorage.setItem('admin', JSON.stringify(admin))
  localStorage.setItem('adminToken', token)
}

export const answer = (status: number, body?: unknown) => async () =>
  new Response(body === undefined ? null : JSON.stringify(body), { status })

/** Takes the service's place; gives what it receives. */
export function stubService(respond: () => Promise<Response>) {
  const fetch = vi.fn<typeof globalThis.fetch>(respond)
  vi.stubGlobal('fetch', fetch)
  return fetch
}
