import { reactive, toRefs } from 'vue'
import * as v from 'valibot'
import { useChosen } from '@/shell/loading/useChosen'
import { useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { defineErrorKeys } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { truncateText } from '../../frame/inShort'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { useAdminList } from '../../frame/useAdminList'
import { choiceFilter, pageFilter, useFilters } from '../../frame/useFilters'
import {
  buildErrorLogQuery,
  ERROR_LEVELS,
  ERROR_SOURCES,
  LAST_PAGE,
  PAGE_SIZE,
  parseErrorLogPage,
  parseErrorLogStats,
  parseErrorResolution,
  type ErrorLogEntry,
} from './errorReplies'
import t from './errorsTexts'

const PATH = '/admin/errors'
const NOTE = 'resolved_from_admin_error_log_v1'

const Filters = v.object({
  level: choiceFilter(['', ...ERROR_LEVELS]),
  source: choiceFilter(['', ...ERROR_SOURCES]),
  resolved: choiceFilter(['', 'false', 'true']),
  page: v.fallback(v.pipe(pageFilter, v.maxValue(LAST_PAGE)), 1),
})

const errorKey = defineErrorKeys({ 400: 'invalidRequest', 404: 'notFound', 409: 'conflict' })
const explain = (failure: unknown) => t(errorKey(failure))

/** The errors that people have met, and which of them are mended. */
export function useErrorLog() {
  const toast = useToast()
  const { filters, reset: showAll } = useFilters(Filters)
  const list = useAdminList(
    async (page, signal) => {
      const offset = (page - 1) * PAGE_SIZE
      const query = buildErrorLogQuery(filters, PAGE_SIZE, offset)
      return parseErrorLogPage(await adminRequest(`${PATH}?${query}`, { signal }), PAGE_SIZE, offset)
    },
    { page: toRefs(filters).page },
    () => '',
    explain,
  )
  const stats = useLoad(
    async ({ signal }) => parseErrorLogStats(await adminRequest(`${PATH}/stats`, { signal })),
    explain,
    explain,
  )
  void stats.load()
  function refresh() {
    void list.load()
    void stats.load()
  }

  /** What is chosen narrows the list down once it is applied. */
  const form = reactive({ ...filters })
  function apply() {
    Object.assign(filters, form)
    void list.load(1)
  }
  function reset() {
    Object.assign(form, showAll())
    apply()
  }

  const { chosen, wayTo, close } = useChosen('error', id => list.find(Number(id)))
  const change = useAdminChanges({ load: refresh })
  const resolve = (error: ErrorLogEntry) =>
    change.ask({
      about: error.id,
      name: t('details.eyebrow', { id: error.id }),
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      // The list doesn't show the number.
      text: t('dialog.description', {
        id: error.id,
        message: truncateText(error.message ?? t('value.noMessage')),
      }),
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tone: 'success',
      tick: t('dialog.acknowledge'),
      returnFocusId: 'admin-errors',
      holds: () => !list.find(error.id)?.resolved,
      /** The service says itself when one is gone. */
      get outdated() {
        return list.find(error.id)?.resolved ? t('dialog.outdated') : undefined
      },
      failed: explain,
      unclear: t('dialog.unclear'),
      async send() {
        const reply = await adminRequest(`${PATH}/${error.id}/resolve`, {
          method: 'POST',
          body: { note: NOTE },
        })
        list.put(error.id, { ...error, ...parseErrorResolution(reply, error.id), resolvedNote: NOTE })
        void stats.load()
        toast.answer('success', t('notice.resolved'))
      },
    })

  return { list, stats, refresh, form, apply, reset, chosen, wayTo, close, change, resolve }
}
export type ErrorLog = ReturnType<typeof useErrorLog>
