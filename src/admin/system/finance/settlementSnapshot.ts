import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'

const filled = v.pipe(
  v.string(),
  v.check(text => text.trim() !== ''),
)
/** Roubles, with kopecks after the point. */
const money = v.pipe(v.number(), v.finite(), v.minValue(0))
/** As people have typed it; the table shortens it, the file doesn't. */
const textOrEmpty = v.nullish(v.string(), '')
const settlementMode = v.literal('direct_user_to_user')

const settlement = {
  id: filled,
  amount: money,
  currency: v.literal('RUB'),
  settlementMode,
  method: v.picklist(['sbp', 'cash']),
  created_at: filled,
}

const DirectSettlement = object({
  ...settlement,
  platformCommission: v.literal(0),
  status: filled,
  user_name: textOrEmpty,
  recipient_name: textOrEmpty,
})
export type DirectSettlement = v.InferOutput<typeof DirectSettlement>

const PendingSettlement = v.pipe(
  object({
    ...settlement,
    name: textOrEmpty,
    payer_confirmed: v.boolean(),
    receiver_confirmed: v.boolean(),
    canReconcile: v.boolean(),
  }),
  v.check(
    ({ payer_confirmed, receiver_confirmed, canReconcile }) =>
      canReconcile === (payer_confirmed && receiver_confirmed),
  ),
)
export type PendingSettlement = v.InferOutput<typeof PendingSettlement>

/** What people have paid each other. It counts only from a service that never touches the money itself. */
const Snapshot = defineContract(
  'ADMIN_FINANCE_INVALID',
  object({
    success: v.literal(true),
    contract: object({
      schemaVersion: v.literal(2),
      settlementMode,
      platformCollectsFunds: v.literal(false),
      platformRole: v.literal('record_only'),
      legacyGatewayRecordsExcluded: v.literal(true),
      platformCommissionPercent: v.literal(0),
      currency: v.literal('RUB'),
    }),
    stats: object({
      settlementMode,
      settlementVolume: money,
      platformCommission: v.literal(0),
      platformRevenue: v.literal(0),
      completedSettlements: wholeNumber,
      pendingSettlements: wholeNumber,
    }),
    settlements: v.array(DirectSettlement),
    pendingSettlements: v.array(PendingSettlement),
    settlementsTruncated: v.boolean(),
  }),
)
export const parseSettlementSnapshot = Snapshot.read
export type SettlementStats = ReturnType<typeof parseSettlementSnapshot>['stats']

/** The service has written the number down, and moved no money. */
const Acknowledgement = defineContract(
  'ADMIN_RECONCILIATION_INVALID',
  object({ success: v.literal(true), settlementMode, platformTransferPerformed: v.literal(false) }),
)
export const parseReconcileAck = Acknowledgement.read
