import * as v from 'valibot'
import { normalizeExternalReference } from '../../../src/admin/system/finance/externalReference'
import { allow, find } from '../../refusal'
import { sumOfRoubles } from '../../requests/payments'
import { newestFirst } from '../../requests/records'
import type { Service } from '../../service'
import { ledgerOf, type LedgerPayment } from './ledger'

const DAY_MS = 24 * 60 * 60_000
/** In Kaliningrad it is two hours later than in UTC, all the year. */
const ZONE_MS = 2 * 60 * 60_000
const periods = {
  today: (now: number) => Math.floor((now + ZONE_MS) / DAY_MS) * DAY_MS - ZONE_MS,
  week: (now: number) => now - 7 * DAY_MS,
  month: (now: number) => now - 30 * DAY_MS,
  all: () => 0,
}
const Period = v.object({ period: v.picklist(['today', 'week', 'month', 'all']) })
const Reconciliation = v.object({
  confirmed: v.literal(true),
  external_reference: v.pipe(
    v.string(),
    v.transform(normalizeExternalReference),
    v.nonEmpty('Введите допустимый номер операции'),
  ),
})

/** How many completed settlements are listed. The figures count all. */
const MOST = 500

const settlementMode = 'direct_user_to_user'
const contract = {
  schemaVersion: 2,
  settlementMode,
  platformCollectsFunds: false,
  platformRole: 'record_only',
  legacyGatewayRecordsExcluded: true,
  platformCommissionPercent: 0,
  currency: 'RUB',
}

const settlement = ({ id, amount, payment_method: method, created_at }: LedgerPayment) => ({
  id,
  amount,
  currency: 'RUB',
  settlementMode,
  method,
  created_at,
})
const isConfirmed = (payment: Pick<LedgerPayment, 'payer_confirmed' | 'receiver_confirmed'>) =>
  payment.payer_confirmed && payment.receiver_confirmed

/** The ledger of what people have paid each other. */
export function adminFinance({ admin, state }: Service) {
  const accountants = admin('database_management')

  accountants('GET', '/admin/finance', Period, ({ input }) => {
    const from = new Date(periods[input.period](Date.now())).toISOString()
    const payments = newestFirst(ledgerOf(state).filter(({ created_at }) => created_at >= from))
    const completed = payments.filter(({ status }) => status === 'completed')
    const pending = payments.filter(({ status }) => status === 'pending')
    return {
      contract,
      stats: {
        settlementMode,
        settlementVolume: sumOfRoubles(completed.map(({ amount }) => amount)),
        platformCommission: 0,
        platformRevenue: 0,
        completedSettlements: completed.length,
        pendingSettlements: pending.length,
      },
      settlements: completed.slice(0, MOST).map(payment => ({
        ...settlement(payment),
        platformCommission: 0,
        status: payment.status,
        user_name: payment.user_name,
        recipient_name: payment.recipient_name,
      })),
      pendingSettlements: pending.map(payment => ({
        ...settlement(payment),
        name: payment.recipient_name,
        payer_confirmed: payment.payer_confirmed,
        receiver_confirmed: payment.receiver_confirmed,
        canReconcile: isConfirmed(payment),
      })),
      settlementsTruncated: completed.length > MOST,
    }
  })

  accountants('POST', '/admin/settlements/:id/reconcile', Reconciliation, ({ params, input }) => {
    const payment = state.payments.get(params.id!) ?? find(state.ledgerPayments, params.id)
    allow({ who: true, repeated: payment.status === 'completed', when: isConfirmed(payment) })
    Object.assign(payment, {
      status: 'completed',
      confirmedAt: new Date().toISOString(),
      external_reference: input.external_reference,
    })
    return { settlementMode, platformTransferPerformed: false }
  })
}
