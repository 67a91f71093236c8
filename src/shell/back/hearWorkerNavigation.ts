import { listen } from '@/lib/listen'
import { asRecord } from '@/lib/unknown'
import { followNotification } from './followNotification'

/** Follows the notifications that are pressed in a browser: its worker tells the open page where they lead. */
export function hearWorkerNavigation() {
  if (!navigator.serviceWorker) return
  listen(navigator.serviceWorker, 'message', (message: MessageEvent<unknown>) => {
    const { type, url, data } = asRecord(message.data)
    if (type === 'PUSH_NAVIGATION') followNotification(String(url), data)
  })
}
