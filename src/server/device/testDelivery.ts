import type { AssistantDeliveryRecord } from './assistantDeliveries'

export const NOW = Date.parse('2026-12-22T10:00:00.000Z')
export const HOUR = 3_600_000
export const DAY = 24 * HOUR
export const isoTimeAfter = (ms: number) => new Date(NOW + ms).toISOString()
export const scope = { ownerUserId: 'anna', authSessionDigest: 'a'.repeat(64) }

/** An answer that has just been stored. */
export const delivery = (changes: Partial<AssistantDeliveryRecord> = {}): AssistantDeliveryRecord => ({
  ...scope,
  schemaVersion: 2,
  storageKey: 'one',
  reservationId: 'r1',
  deliveryAttemptId: 'd1',
  resultDigest: 'x',
  result: { text: 'Проверьте клеммы' },
  ackState: 'pending',
  acknowledgedAt: null,
  acknowledgementFailureCode: null,
  presentedAt: null,
  presentationClaimId: null,
  presentationClaimedAt: null,
  presentationClaimExpiresAt: null,
  createdAt: isoTimeAfter(0),
  updatedAt: isoTimeAfter(0),
  expiresAt: isoTimeAfter(35 * DAY),
  payloadExpiresAt: isoTimeAfter(DAY),
  ...changes,
})
