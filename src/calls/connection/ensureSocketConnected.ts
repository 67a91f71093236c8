import { pause } from '@/lib/pause'
import { getAuthToken } from '@/server/auth/authStorage'
import { wsService } from '@/server/live/wsService'

const PATIENCE_MS = 5000
const LOOK_EVERY_MS = 100

/** Without the live connection nobody hears the other's answer. */
export async function ensureSocketConnected(): Promise<boolean> {
  if (wsService.isConnected) return true
  const token = getAuthToken()
  if (!token) return false
  wsService.connect(token)
  const until = performance.now() + PATIENCE_MS
  while (!wsService.isConnected && performance.now() < until) await pause(LOOK_EVERY_MS)
  return wsService.isConnected
}
