import { ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import * as v from 'valibot'
import { keptText } from '@/lib/keptText'
import { statusOf } from '@/server/api/requestErrors'
import { useChosen } from '@/shell/loading/useChosen'
import { useToast } from '@/shell/toasts/useToast'
import { adminProfile } from '../../access/adminSession'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { shortId } from '../../frame/inShort'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, useFilters } from '../../frame/useFilters'
import {
  parseModerationAcknowledgement,
  parseUserReportPage,
  REPORT_FILTERS,
  type ReportDecision,
  type UserReport,
} from './reportReplies'
import t from './reportsTexts'

const PATH = '/reports/admin'
const SHORTEST_NOTE = 5
export const NOTE_LENGTH = 1000

const Filters = v.object({ status: choiceFilter(REPORT_FILTERS), page: pageFilter })

/** Newer complaints push the open one to another page, also while somebody looks at the people it is about: it stays. */
const opened = shallowRef<UserReport>()

/** The queue of complaints, and what moderators decide. */
export function useReports() {
  const toast = useToast()
  const { status, page } = toRefs(useFilters(Filters).filters)
  const list = useAdminList(
    async (page, signal) => {
      const filter = status.value
      const query = new URLSearchParams({ status: filter, page: String(page), limit: '25' })
      return { ...parseUserReportPage(await adminRequest(`${PATH}?${query}`, { signal })), filter }
    },
    { chosen: [status], page },
    () => t('state.loadError'),
    failureTextByStatus,
  )
  const { chosen, wayTo, close } = useChosen('report', id => {
    // Without another page where it could be, a colleague has decided it.
    const pushedAway = (list.shown.value?.pages ?? 0) > 1 ? opened.value : undefined
    return [list.find(Number(id)), pushedAway].find(report => report?.id === Number(id))
  })
  watch(chosen, report => report && (opened.value = report))
  const change = useAdminChanges(list)
  // Whether it still waits for a decision, only the list knows then.
  watch(change.error, isFailed => isFailed && (opened.value = undefined))

  /** What is asked about, and the note to it. */
  const draft = shallowRef<{ action: ReportDecision; note: Ref<string> }>()

  function decide(report: UserReport, action: ReportDecision) {
    // It waits until it is sent, whatever is looked at meanwhile. What is meant for one decision isn't for another.
    const note = keptText(`adminReportNote:${adminProfile.value?.id}:${report.id}:${action}`)
    draft.value = { action, note }
    /** The complaint is decided: from now on the note is there only to be copied. */
    function settle() {
      draft.value = { action, note: ref(note.value) }
      note.value = ''
    }
    const isShort = () => action !== 'dismiss' && draft.value!.note.value.trim().length < SHORTEST_NOTE
    const name = `${t('column.report')} #${report.id}`
    const about = { report: report.id, user: report.reported_name ?? shortId(report.reported_user_id) }
    change.ask({
      name,
      eyebrow: t(`dialog.${action}.eyebrow`),
      title: t(`dialog.${action}.title`),
      text: t(`dialog.${action}.description`, about),
      action: t(`dialog.${action}.confirm`),
      busyText: t('dialog.pending'),
      kind: action === 'ban' ? 'danger' : 'main',
      returnFocusId: 'admin-reports',
      lacks: () => isShort() && t('dialog.noteMissing'),
      failed(failure) {
        if (statusOf(failure) !== 409) return failureTextByStatus(failure, t('operation.failed'))
        settle()
        return t('operation.decidedBefore')
      },
      unclear: t('operation.unclear'),
      async send() {
        const admin_note = note.value.trim() || null
        const body = { action, note: admin_note }
        const reply = await adminRequest(`${PATH}/${report.id}`, { method: 'PUT', body })
        const decided = parseModerationAcknowledgement(reply, report, action)
        const isGone = status.value === 'pending'
        if (isGone && chosen.value?.id === report.id) close()
        settle()
        opened.value = undefined
        list.put(report.id, isGone ? null : { ...report, ...decided, admin_note })
        toast.answer('success', t(`operation.${action}Success`))
      },
    })
  }

  return { list, status, chosen, wayTo, close, change, draft, decide }
}
