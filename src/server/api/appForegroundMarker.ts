function createForegroundMarker() {
  let followed = false
  let nativeActive = true
  return {
    start() {
      followed = true
    },
    /** What the phone's own application says of itself. */
    setNativeActive(active: boolean) {
      nativeActive = active
    },
    stop() {
      followed = false
    },
    /** Whether somebody has the application in front of them; every request tells the service. */
    header: () => followed && nativeActive && document.visibilityState === 'visible',
  }
}

export const appForegroundMarker = createForegroundMarker()
