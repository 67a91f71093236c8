import { vi } from 'vitest'
import { router } from './router'

vi.stubGlobal('scrollTo', () => {})

/** Goes to an address, and gives where that has led. */
export async function open(address: string) {
  await router.push(address)
  return router.currentRoute.value
}

/** Back to a page for everybody, with nobody signed in. */
export async function resetToSignedOut() {
  await open('/legal')
  localStorage.clear()
}
