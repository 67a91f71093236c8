import { is } from 'valibot'
import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { count } from '@/lib/defineContract'
import { pluralCategory } from '@/lib/texts'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { failureTextByStatus, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { isSame } from '../../frame/isSame'
import { saveFile } from '../../frame/saveFile'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { useAdminList } from '../../frame/useAdminList'
import { buildBulkCsv } from './buildBulkCsv'
import { doneText, type BulkAction, type BulkAttempt } from './bulkOutcome'
import {
  fetchCurrentRecords,
  fetchRecordPage,
  shownTextsOf,
  type BulkKind,
  type BulkRecord,
} from './bulkRecords'
import t from './bulkTexts'

/** Where the focus goes when the buttons that asked have gone. */
export const OUTCOME_ID = 'admin-bulk-outcome'

/** A page of people or requests, those that are ticked on it, and what is done to them. */
export function useBulk() {
  const toast = useToast()
  const route = useRoute()
  const router = useRouter()
  const kind = computed<BulkKind>({
    get: () => (route.query.tab === 'requests' ? 'requests' : 'users'),
    set: tab => void router.replace({ query: { tab } }),
  })
  const list = useAdminList(
    (page, signal) => fetchRecordPage(kind.value, { page }, { signal }),
    { chosen: [kind] },
    () => t('states.invalidResponse'),
    (failure, words) => failureTextByStatus(failure, statusOf(failure) ? t('states.loadFailed') : words),
  )
  const { shown } = list
  const change = useAdminChanges(list)

  const rows = computed(() => shown.value?.rows ?? [])
  const ticked = ref<string[]>([])
  const selected = computed(() => rows.value.filter(({ id }) => ticked.value.includes(id)))
  /** Those that the dialog asks about. */
  const asked = shallowRef<BulkRecord[]>([])
  /** The last thing that was done, until somebody has seen what has come of it. */
  const attempt = shallowRef<BulkAttempt>()
  // A reload by itself would lose both.
  protectDraft(() => selected.value.length > 0 || Boolean(attempt.value))
  watch(kind, () => {
    shown.value = null
    ticked.value = []
    attempt.value = undefined
  })

  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  function tick(ids: string[], isTicked: boolean) {
    const others = ticked.value.filter(id => !ids.includes(id))
    ticked.value = isTicked ? [...others, ...ids] : others
  }
  function go(page: number) {
    ticked.value = []
    void list.load(page)
  }

  function ask(action: BulkAction) {
    asked.value = selected.value
    const about = { action, kind: kind.value, records: asked.value, page: shown.value!.page }
    const ids = about.records.map(({ id }) => id)
    change.ask({
      ...questionFor(about),
      returnFocusId: OUTCOME_ID,
      async holds() {
        const now = await fetchCurrentRecords(about.kind, ids, about.page)
        const changed = about.records.filter(record => {
          const found = now.get(record.id)
          return !found || !isSame(shownTextsOf(found), shownTextsOf(record))
        })
        const outdated = changed.map(({ id }) => id)
        tick(outdated, false)
        return !outdated.length
      },
      async send(key) {
        const answer = await send(about, ids)
        ticked.value = []
        attempt.value = { ...about, key, answer }
        void list.load()
      },
    })
  }

  async function send(about: Question, ids: string[]): Promise<BulkAttempt['answer']> {
    try {
      const path = `/admin/${about.kind}/bulk/${about.action}`
      const reply = await adminRequest(path, { method: 'POST', body: { ids } })
      // Without a figure, all of them.
      const deleted = is(count, reply.deleted) ? Number(reply.deleted) : ids.length
      if (isLeft) toast.answer('success', doneText(about, deleted))
      return about.action === 'delete' && deleted === ids.length ? 'wholly done' : 'done'
    } catch (failure) {
      // The lists tell what has been done, to whoever still looks at them.
      if (isLeft || !isUnclear(failure) || isCancellationError(failure)) throw failure
      return 'lost'
    }
  }

  function exportBulkSelection() {
    const date = new Date().toISOString().slice(0, 10)
    saveFile(`kivrel-${kind.value}-${date}.csv`, buildBulkCsv(kind.value, selected.value))
    toast.answer('success', t('csv.success', { count: selected.value.length }))
  }

  return { kind, list, change, rows, ticked, selected, asked, attempt, tick, go, ask, exportBulkSelection }
}

type Question = Omit<BulkAttempt, 'key' | 'answer'>

function questionFor({ action, kind, records }: Question) {
  const isDeletion = action === 'delete'
  const affected = isDeletion ? (`delete.description.${kind}` as const) : (`${action}.description` as const)
  const count = String(records.length)
  const failed = t(`dialog.${action}.failed`)
  return {
    eyebrow: t(`dialog.${action}.eyebrow`),
    title: t(`dialog.${action}.title`),
    text: t(`dialog.${affected}.${pluralCategory(records.length)}`, { count }),
    action: t(`dialog.${action}.confirm`),
    busyText: t(`dialog.${action}.pending`),
    tone: 'warning' as const,
    typed: isDeletion
      ? {
          prompt: t('dialog.delete.typePrompt'),
          text: count,
          hint: t('dialog.delete.typeHint'),
          isNumber: true,
        }
      : undefined,
    outdated: t('dialog.outdated'),
    failed: (failure: unknown) => failureTextByStatus(failure, failed),
    unclear: failed,
  }
}
