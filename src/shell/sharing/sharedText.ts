import { parseLatLon } from '@/lib/parseLatLon'
import { settings } from '@/settings'

/** Text from another application, or from another screen of ours. */
export interface SharedText {
  text: string
  receivedAt: number
}

const LONGEST = 4000
const VALID_MS = 600_000

export function normalizeSharePayload(payload: unknown): SharedText | null {
  const { text, receivedAt } = (payload ?? {}) as Record<keyof SharedText, unknown>
  if (typeof text !== 'string') return null
  const clean = text.replace(/\r\n?/g, '\n').trim().slice(0, LONGEST)
  const now = Date.now()
  const from = Number.isFinite(receivedAt) && Number(receivedAt) > 0 ? Number(receivedAt) : now
  return clean && now - from <= VALID_MS ? { text: clean, receivedAt: from } : null
}

type ShareReceiver = (shared: SharedText) => void
const receivers = new Set<ShareReceiver>()

export function registerShareReceiver(receiver: ShareReceiver): () => void {
  receivers.add(receiver)
  return () => void receivers.delete(receiver)
}

/** Lets the person choose the chat that the text goes to; whether somebody has taken it. */
export function receiveSharedText(text: unknown): boolean {
  const shared = normalizeSharePayload({ text })
  if (!shared) return false
  receivers.forEach(receive => receive(shared))
  return receivers.size > 0
}

/** A place on the map as a message. */
export function buildLocationShareText(
  point: { lat: number; lng: number } | null | undefined,
  label: unknown,
): string | null {
  const place = parseLatLon(point?.lat, point?.lng)
  if (!place || typeof label !== 'string' || !label.trim()) return null
  const address = `${settings.hosts.googleMaps}/maps?q=${place.lat.toFixed(6)},${place.lon.toFixed(6)}`
  return `📍 ${label.trim().slice(0, 120)}\n${address}`
}
