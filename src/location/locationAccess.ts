import { ref } from 'vue'
import { listen } from '@/lib/listen'

/**
 * Whether this device tells where it is. Closed, it "asks" while the person can still be asked, and is "refused" when
 * only its settings can change that. Nobody knows before they have tried.
 */
export const locationAccess = ref<'open' | 'asks' | 'refused'>('open')

/** Whether a browser may soon know its place better. No computer does, but most tablets say that they are computers. */
export const mayKnowMore = () => navigator.maxTouchPoints > 0 && locationAccess.value === 'open'

async function findPermission() {
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => null)
  if (permission) {
    listen(permission, 'change', () => {
      locationAccess.value = permission.state === 'denied' ? 'refused' : 'open'
    })
  }
  return permission
}
let permission: ReturnType<typeof findPermission> | undefined

/** What the browser says of the permission. Older ones say nothing. */
export const readPermission = async () => (await (permission ??= findPermission()))?.state

/** The code with which browsers say that the person, or the device, has refused. */
const PERMISSION_DENIED = 1

/** Hears why a browser has no position; whether it may tell one at all. */
export async function heedFailure({ code }: GeolocationPositionError): Promise<boolean> {
  if (code !== PERMISSION_DENIED) return true
  locationAccess.value = (await readPermission()) === 'prompt' ? 'asks' : 'refused'
  return false
}
