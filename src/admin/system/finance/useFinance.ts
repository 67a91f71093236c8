import { toRefs, watch } from 'vue'
import * as v from 'valibot'
import { statusOf } from '@/server/api/requestErrors'
import { useToast } from '@/shell/toasts/useToast'
import { formatRoubles } from '@/ui/formatFigure'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { saveFile } from '../../frame/saveFile'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { asOnePage, useAdminList } from '../../frame/useAdminList'
import { useDrafts } from '../../frame/useDrafts'
import { useFilters } from '../../frame/useFilters'
import { normalizeExternalReference } from './externalReference'
import t from './financeTexts'
import { buildSettlementsCsv } from './settlementsCsv'
import { parseReconcileAck, parseSettlementSnapshot, type PendingSettlement } from './settlementSnapshot'
import { participant } from './settlementWords'

export const FINANCE_PERIODS = ['today', 'week', 'month', 'all'] as const
const Filters = v.object({ period: v.fallback(v.picklist(FINANCE_PERIODS), 'week') })

export const PENDING_SETTLEMENTS_ID = 'admin-finance-pending'

/** What people have paid each other in a period, and the numbers by which operators reconcile it with the bank. */
export function useFinance() {
  const toast = useToast()
  const { period } = toRefs(useFilters(Filters).filters)
  const list = useAdminList(
    async (_, signal) => {
      const reply = await adminRequest(`/admin/finance?period=${period.value}`, { signal })
      const { pendingSettlements, ...snapshot } = parseSettlementSnapshot(reply)
      return { ...asOnePage(pendingSettlements), ...snapshot }
    },
    { chosen: [period] },
    failure => t(statusOf(failure) >= 300 ? 'states.loadFailed' : 'states.invalidResponse'),
    failureTextByStatus,
  )
  /** Nothing of another period stands under the name of this one. */
  watch(period, () => (list.shown.value = null))

  const change = useAdminChanges(list)
  /** The number stays until it is recorded, whatever has closed its dialog. */
  const { draft, edit, forget } = useDrafts((_?: { id: string }) => ({ reference: '' }))

  function reconcile(settlement: PendingSettlement) {
    const { id, amount, name } = settlement
    edit({ id })
    const { form } = draft.value!
    change.ask({
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      text: t('dialog.description', { amount: formatRoubles(amount), name: participant(name) }),
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tone: 'warning',
      returnFocusId: PENDING_SETTLEMENTS_ID,
      lacks: () => !normalizeExternalReference(form.reference) && t('dialog.referenceInvalid'),
      holds: () => list.isUnchanged(settlement, ({ amount, canReconcile }) => [amount, canReconcile]),
      failed(failure) {
        // It is recorded already, or gone: from now on the number is there only to be copied.
        if ([404, 409].includes(statusOf(failure))) forget()
        return statusOf(failure) === 409
          ? t('dialog.recordedBefore')
          : failureTextByStatus(failure, t('dialog.failed'))
      },
      unclear: t('dialog.unclear'),
      async send() {
        const external_reference = normalizeExternalReference(form.reference)
        const path = `/admin/settlements/${encodeURIComponent(id)}/reconcile`
        const body = { confirmed: true, external_reference }
        parseReconcileAck(await adminRequest(path, { method: 'POST', body }))
        forget()
        list.put(id, null)
        toast.answer('success', t('dialog.success'))
      },
    })
  }

  function exportSettlementsCsv() {
    const { settlements } = list.shown.value!
    const day = new Date().toISOString().slice(0, 10)
    saveFile(`kivrel-settlements-${period.value}-${day}.csv`, buildSettlementsCsv(settlements))
    toast.answer('success', t('settlements.exported', { count: settlements.length }))
  }

  return { period, list, change, draft, reconcile, exportSettlementsCsv }
}
