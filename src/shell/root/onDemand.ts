import { defineAsyncComponent, type Component } from 'vue'
import { listen } from '@/lib/listen'
import { logger } from '@/server/logger'
import { checkPageReachable } from '../recovery/checkPageReachable'
import { isBusy } from '../recovery/typing'

const ATTEMPTS = 3
const PAUSE_MS = 2000

/**
 * A part of every screen that is loaded when it is first shown. What failed offline comes with the network, and what
 * a bad line has lost is asked for again: a failure has the page reloaded, which must cost neither a call nor what is typed.
 */
export const onDemand = <Part extends Component>(loader: () => Promise<Part | { default: Part }>) => {
  const part = defineAsyncComponent({
    loader: loader as () => Promise<Part>,
    suspensible: false,
    async onError(_, retry, fail, attempts) {
      if (!navigator.onLine) listen(window, 'online', retry, { once: true })
      else if (attempts < ATTEMPTS || isBusy() || !(await checkPageReachable())) setTimeout(retry, PAUSE_MS)
      else fail()
    },
  })
  /** For whoever knows earlier that it will be shown. What fails is asked for again then. */
  const preload = () => void loader().catch(logger.debug)
  return Object.assign(part, { preload })
}
