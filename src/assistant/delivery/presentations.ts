import {
  answerFieldsClearedAt,
  hasAnswer,
  isLaterTime,
  NO_LEASE,
  updateDelivery,
  type AssistantDeliveryRecord,
  type DeliveryIdentity,
} from '@/server/device/assistantDeliveries'

export const LONGEST_LEASE_MS = 120_000

interface Lease {
  presentationClaimId: string
  presentationClaimedAt: string
  presentationClaimExpiresAt: string
}
type LeaseHolder = DeliveryIdentity & Pick<Lease, 'presentationClaimId'>

const canBeShown = (record: AssistantDeliveryRecord) => !record.presentedAt && hasAnswer(record)
const isHeldBy = ({ presentationClaimId }: LeaseHolder, record: AssistantDeliveryRecord) =>
  record.presentationClaimId === presentationClaimId

/** Before an answer is shown: null when it has been shown, has expired, or is being shown elsewhere. */
export async function claimAssistantDeliveryPresentation(
  identity: DeliveryIdentity,
  { presentationClaimId, presentationClaimedAt: now, presentationClaimExpiresAt }: Lease,
): Promise<AssistantDeliveryRecord | null> {
  const record = await updateDelivery(identity, record => {
    if (!canBeShown(record) || Number.isNaN(Date.parse(now))) return null
    if (!isLaterTime(record.payloadExpiresAt, now)) return { ...answerFieldsClearedAt(now), ...NO_LEASE }
    if (record.presentationClaimId && isLaterTime(record.presentationClaimExpiresAt, now)) return null
    return { presentationClaimId, presentationClaimedAt: now, presentationClaimExpiresAt, updatedAt: now }
  })
  return record && hasAnswer(record) ? record : null
}

export const renewAssistantDeliveryPresentationClaim = (
  holder: LeaseHolder,
  { renewedAt, presentationClaimExpiresAt }: { renewedAt: string; presentationClaimExpiresAt: string },
) =>
  updateDelivery(holder, record => {
    const longer = Date.parse(presentationClaimExpiresAt) - Date.parse(renewedAt)
    const allowed =
      canBeShown(record) &&
      isHeldBy(holder, record) &&
      longer > 0 &&
      longer <= LONGEST_LEASE_MS &&
      isLaterTime(record.presentationClaimExpiresAt, renewedAt) &&
      isLaterTime(record.payloadExpiresAt, renewedAt)
    return allowed ? { presentationClaimExpiresAt, updatedAt: renewedAt } : null
  })

/** The answer was not shown after all; somebody else may do it. */
export async function releaseAssistantDeliveryPresentationClaim(
  holder: LeaseHolder & { updatedAt: string },
): Promise<boolean> {
  const released = await updateDelivery(holder, record =>
    !record.presentedAt && isHeldBy(holder, record) ? { ...NO_LEASE, updatedAt: holder.updatedAt } : null,
  )
  return released !== null
}

/** The answer has been shown; the record stays, so that it is never shown again. */
export const finalizeAssistantDeliveryPresentation = (
  holder: LeaseHolder,
  { presentedAt, updatedAt }: { presentedAt: string; updatedAt: string },
) =>
  updateDelivery(holder, record =>
    canBeShown(record) && isHeldBy(holder, record)
      ? { ...NO_LEASE, result: null, presentedAt, updatedAt }
      : null,
  )
