/** For whatever would otherwise hold up the first press. Safari has no idle callbacks. */
export function waitUntilIdle() {
  return new Promise<unknown>(resolve => {
    if ('requestIdleCallback' in window) requestIdleCallback(resolve, { timeout: 500 })
    else setTimeout(resolve, 100)
  })
}
