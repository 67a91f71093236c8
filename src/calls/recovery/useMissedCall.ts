import { watch } from 'vue'
import { listen } from '@/lib/listen'
import { hasCallScreen } from '@/phone/callScreen'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService } from '@/server/live/wsService'
import type { IncomingCall } from '../contracts'
import { createActiveCallRecovery } from './createActiveCallRecovery'

interface Options {
  isBusy: () => boolean
  /** Whether it rings now, and not longer than that. */
  ring: (call: IncomingCall, lastsMs: number) => Promise<boolean>
}

/** Lets a call ring that began while nobody here could hear of it. Returns the way to look for one now. */
export function useMissedCall({ isBusy, ring }: Options) {
  const { reconcile, invalidate } = createActiveCallRecovery({
    captureSession: useAuthStore().captureAuthSession,
    canRecover: () => !document.hidden && !isBusy(),
    fetchCalls: apiService.getActiveCalls,
    present: ring,
  })
  useSocketEvents({
    'call:incoming': invalidate,
    'call:accepted': invalidate,
    'call:ended': invalidate,
    'call:timeout': invalidate,
  })

  // With its own screen for calls a phone hears of them also while the page can't.
  if (!hasCallScreen()) {
    watch(
      () => wsService.isConnected,
      isConnected => isConnected && reconcile(),
      { immediate: true },
    )
    listen(document, 'visibilitychange', reconcile)
  }
  return reconcile
}
