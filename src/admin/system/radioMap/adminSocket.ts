import { io } from 'socket.io-client'
import { onScopeDispose, readonly, ref } from 'vue'
import { resolveRealtimeSocketUrl } from '@/server/live/socketAddress'
import { REALTIME_RECONNECT_DEFAULTS } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import { readAdminSession } from '../../access/adminSession'

const { RECONNECT_ATTEMPTS, RECONNECT_DELAY } = REALTIME_RECONNECT_DEFAULTS

/** Hears in the administrator's name where helpers are, as long as the screen is open. Gives whether it is connected. */
export function useHelperPositionSocket(hear: (position: unknown) => void) {
  const isConnected = ref(false)
  const socket = io(`${resolveRealtimeSocketUrl()}/admin`, {
    auth: { token: readAdminSession()?.token },
    transports: ['websocket', 'polling'],
    // A connection that a driver has open doesn't reconnect by itself.
    forceNew: true,
    reconnectionAttempts: RECONNECT_ATTEMPTS,
    reconnectionDelay: RECONNECT_DELAY,
    reconnectionDelayMax: 5 * RECONNECT_DELAY,
  })
  socket.on('connect', () => (isConnected.value = true))
  socket.on('disconnect', () => (isConnected.value = false))
  socket.on('connect_error', error => logger.warn('❌ Admin WebSocket connect error:', error))
  socket.on('helpers:position_update', hear)
  onScopeDispose(() => socket.disconnect())
  return readonly(isConnected)
}
