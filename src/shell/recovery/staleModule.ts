import type { Router } from 'vue-router'

/** What browsers say when a script belongs to a release that is gone. */
const STALE_MODULE_MESSAGES = [
  'Failed to fetch dynamically imported module',
  'Importing a module script failed',
  'error loading dynamically imported module',
  'Expected a JavaScript-or-Wasm module script',
  'Unable to preload CSS for ',
]

export function isStaleModuleError(error: unknown): boolean {
  const message = typeof error === 'string' ? error : (error as Error | null)?.message
  return typeof message === 'string' && STALE_MODULE_MESSAGES.some(known => message.includes(known))
}

/** Stands in the address while a page recovers: its scripts are then fetched past the browser's cache. */
export const MODULE_RECOVERY_QUERY = '__kv_module_recovery'

/** Goes through the router, which would otherwise write the address as it has first read it. */
export async function removeModuleRecoveryMarker(router: Router) {
  /** The sign-in page has it in the path to return to. */
  function without(address: string): string {
    const { path, query, hash } = router.resolve(address)
    const back = query.redirect?.includes(MODULE_RECOVERY_QUERY)
      ? without(String(query.redirect))
      : query.redirect
    const others = { ...query, redirect: back, [MODULE_RECOVERY_QUERY]: undefined }
    return router.resolve({ path, query: others, hash }).fullPath
  }
  const { fullPath } = router.currentRoute.value
  if (fullPath.includes(MODULE_RECOVERY_QUERY)) await router.replace(without(fullPath))
}
