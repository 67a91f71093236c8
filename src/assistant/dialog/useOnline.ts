import { readonly, ref } from 'vue'
import { listen } from '@/lib/listen'

/** Whether the device has a network, as far as the browser knows. */
export function useOnline() {
  const isOnline = ref(navigator.onLine)
  const look = () => (isOnline.value = navigator.onLine)
  listen(window, 'online', look)
  listen(window, 'offline', look)
  return readonly(isOnline)
}
