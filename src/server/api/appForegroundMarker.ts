import { ref } from 'vue'

function createForegroundMarker() {
  let followed = false
  const nativeActive = ref(true)
  return {
    start() {
      followed = true
    },
    /** What the phone's own application says of itself. */
    setNativeActive(active: boolean) {
      nativeActive.value = active
    },
    /** May be watched. */
    isNativeActive: () => nativeActive.value,
    stop() {
      followed = false
    },
    /** Whether somebody has the application in front of them; every request tells the service. */
    header: () => followed && nativeActive.value && document.visibilityState === 'visible',
  }
}

export const appForegroundMarker = createForegroundMarker()
