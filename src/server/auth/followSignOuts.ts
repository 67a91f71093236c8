import type { Ref } from 'vue'
import { listen } from '@/lib/listen'
import { readTokenSignIn } from './authStorage'

const signOuts = new BroadcastChannel('kivrel:sign-outs')

/**
 * Ends the sign-in of this page when the person signs out of the same one in another tab, and returns how to tell the
 * others of it here. The service would refuse them, but not without a network.
 */
export function followSignOuts(token: Ref<string | null>, end: () => Promise<unknown>) {
  listen(signOuts, 'message', ({ data }) => {
    if (token.value && readTokenSignIn(token.value) === data) void end()
  })
  return () => signOuts.postMessage(readTokenSignIn(token.value))
}
