import { onScopeDispose, watch } from 'vue'
import { asRecord } from '@/lib/unknown'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService } from '@/server/live/wsService'
import { ONESELF, useMapStage } from '../mapStage'

/** Has the service tell of whomever the map follows, wherever they go. */
export function useFollowedHelperSubscription() {
  const { followed } = useMapStage()
  /** Of whom the service tells. */
  let watched: string | null = null

  /** Without a connection it waits for the next one. */
  const tell = (event: 'helper:start_watching' | 'helper:stop_watching') =>
    watched && wsService.isConnected && wsService.emit(event, { helperId: watched })
  function follow(id: string | null) {
    const helperId = id === ONESELF ? null : id
    if (helperId === watched) return
    tell('helper:stop_watching')
    watched = helperId
    tell('helper:start_watching')
  }
  watch(followed, follow, { flush: 'sync' })
  onScopeDispose(() => {
    if (watched) followed.value = null
    follow(null)
  })

  /** The service has ended it by itself. */
  function end(event: unknown) {
    if (!watched || String(asRecord(event).helperId) !== watched) return
    watched = null
    followed.value = null
  }
  useSocketEvents({
    'helper:watching_started': event => asRecord(event).success === false && end(event),
    'helper:watching_revoked': end,
    'map:helper_hidden': end,
    'socket:connected': () => tell('helper:start_watching'),
  })
}
