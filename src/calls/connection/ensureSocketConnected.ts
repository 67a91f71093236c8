import { waitUntil } from '@/lib/waitUntil'
import { getAuthToken } from '@/server/auth/authStorage'
import { wsService } from '@/server/live/wsService'

const PATIENCE_MS = 5000

/** Without the live connection nobody hears the other's answer. */
export async function ensureSocketConnected(): Promise<boolean> {
  if (wsService.isConnected) return true
  const token = getAuthToken()
  if (!token) return false
  wsService.connect(token)
  await waitUntil(() => wsService.isConnected, PATIENCE_MS)
  return wsService.isConnected
}
