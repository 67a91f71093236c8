import { toRefs } from 'vue'
import * as v from 'valibot'
import { PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'
import { useChosen } from '@/shell/loading/useChosen'
import { useToast } from '@/shell/toasts/useToast'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { isSame } from '../../frame/isSame'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { useAdminList } from '../../frame/useAdminList'
import { useDrafts } from '../../frame/useDrafts'
import { choiceFilter, pageFilter, textFilter, useFilters, useSearchWords } from '../../frame/useFilters'
import { fetchRequests, type AdminHelpRequest } from '../adminHelpRequest'
import { shortId } from '../../frame/inShort'
import {
  assertRequestDeleted,
  formOf,
  parseAdminRequestEdit,
  parseSavedRequest,
  type RequestEdit,
} from './requestEdit'
import t from './requestsTexts'

const PATH = '/admin/requests'

const Filters = v.object({
  /** Other screens lead to one of them by it and `request`. */
  search: textFilter,
  status: choiceFilter(['', ...REQUEST_STATUSES]),
  type: choiceFilter(['', ...PROBLEM_TYPES]),
  page: pageFilter,
})

/** The newest that the service knows of it: somebody's step may have taken it out of the filtered list. */
async function fetchRequest(id: string) {
  const { rows } = await fetchRequests({ page: 1, search: id })
  return rows.find(request => request.id === id)
}

/** All requests for help, and what operators do with them. */
export function useRequests() {
  const toast = useToast()
  const { filters, isNarrowed, reset: showAll } = useFilters(Filters)
  const { status, type, page } = toRefs(filters)
  const words = useSearchWords(filters)
  function reset() {
    words.value = ''
    showAll()
  }

  const list = useAdminList(
    (page, signal) => {
      filters.search = words.value.trim()
      const { search, status, type } = filters
      return fetchRequests({ page, search, status, problem_type: type }, { signal })
    },
    { chosen: [status, type], typed: () => words.value, page },
    () => t('state.loadError'),
    failureTextByStatus,
  )
  const { chosen, wayTo, close } = useChosen('request', id => list.find(String(id)))
  const change = useAdminChanges(list)
  const unclear = t('operation.unclear')
  const failed = (words: string) => (failure: unknown) => failureTextByStatus(failure, words)

  const drafts = useDrafts(formOf)
  async function save() {
    const draft = drafts.draft.value!
    const { record: request } = draft
    const changes = drafts.read(form => parseAdminRequestEdit(request, form), t('editor.invalid'))
    if (!changes) return
    if (isSame(changes, {})) return void (draft.mistake = t('editor.noChanges'))

    const changed = (row: AdminHelpRequest) =>
      Object.keys(changes).map(name => row[name as keyof RequestEdit])
    let now: AdminHelpRequest | undefined
    await drafts.save(change, {
      async holds() {
        now = await fetchRequest(request.id)
        // An earlier attempt whose reply was lost may have changed it.
        const expected = [request, { ...request, ...changes }].map(changed)
        return !now || expected.some(values => isSame(values, changed(now!)))
      },
      /** One that is gone can't be opened again: the service says so itself. */
      get outdated() {
        return now && t('editor.stale')
      },
      failed: failed(t('operation.saveFailed')),
      unclear,
      async send() {
        const reply = await adminRequest(`${PATH}/${request.id}`, { method: 'PUT', body: changes })
        const saved = parseSavedRequest(reply, request, changes)
        list.put(saved.id, saved)
        toast.answer('success', t('operation.updated'))
      },
    })
  }

  const remove = (request: AdminHelpRequest) =>
    change.ask({
      eyebrow: t('dialog.deleteEyebrow'),
      title: t('dialog.deleteTitle'),
      text: t('dialog.deleteDescription', { id: shortId(request.id) }),
      action: t('dialog.deleteConfirm'),
      busyText: t('dialog.deletePending'),
      kind: 'danger',
      typed: {
        id: 'admin-request-delete-confirmation',
        prompt: t('dialog.deleteTypePrompt'),
        text: request.id,
        hint: t('dialog.deleteTypeHint'),
      },
      holds: async () => [undefined, request.status].includes((await fetchRequest(request.id))?.status),
      failed: failed(t('operation.deleteFailed')),
      unclear,
      async send() {
        assertRequestDeleted(await adminRequest(`${PATH}/${request.id}`, { method: 'DELETE' }), request)
        if (chosen.value?.id === request.id) close()
        list.put(request.id, null)
        toast.answer('success', t('operation.deleted'))
      },
    })

  return { list, words, status, type, isNarrowed, reset, chosen, wayTo, close, change, drafts, save, remove }
}
export type RequestsState = ReturnType<typeof useRequests>
