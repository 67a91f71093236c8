import { computed, ref, watch } from 'vue'
import * as v from 'valibot'
import { count, defineContract, object, time } from '@/lib/defineContract'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { categoryName } from './logNames'
import t from './logTexts'
import type { LogsState } from './useLogs'

/** Large logs take longer than other requests. */
const LIMIT_SECONDS = 60

const lines = object({ removed: count, kept: count })
const sumOf = (files: v.InferOutput<typeof lines>[], part: 'removed' | 'kept') =>
  files.reduce((sum, file) => sum + file[part], 0)

/** The service repeats what it was asked for, and accounts for every line, file by file. */
const cleaned = (category: string, days: number) =>
  defineContract(
    'ADMIN_LOG_CLEANUP_UNCONFIRMED',
    object({
      cleaned: v.pipe(
        object({
          ...lines.entries,
          category: v.pipe(v.string(), v.trim(), v.toLowerCase(), v.literal(category)),
          days: v.pipe(count, v.value(days)),
          timestamp: time,
          files: v.array(lines),
        }),
        v.check(
          ({ removed, kept, files }) => removed === sumOf(files, 'removed') && kept === sumOf(files, 'kept'),
        ),
      ),
    }),
  )

/** Removes what is older than so many days from the category that is shown. */
export function useLogCleaning({ list, category, level, words }: LogsState) {
  const toast = useToast()
  const change = useAdminChanges(list)
  /** As it was typed last, also the next time. */
  const typedDays = ref('30')
  watch(typedDays, () => (change.error.value = ''))
  const days = computed(() => {
    const days = Number(typedDays.value)
    return Number.isInteger(days) && days >= 1 && days <= 3650 ? days : null
  })

  function ask() {
    const wanted = category.value
    change.ask({
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      get text() {
        const what = { days: typedDays.value.trim() || '—', category: categoryName(wanted) }
        const isNarrowed = Boolean(words.value) || level.value !== 'all'
        return [t('dialog.description', what), isNarrowed && t('dialog.wholeCategory')]
          .filter(Boolean)
          .join(' ')
      },
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tone: 'warning',
      lacks: () => days.value === null && t('dialog.invalidDays'),
      failed: failure => failureTextByStatus(failure, t('operation.cleanupFailed')),
      unclear: t('operation.cleanupUnclear'),
      async send() {
        const body = { category: wanted, days: days.value! }
        const options = { method: 'POST', body, seconds: LIMIT_SECONDS } as const
        const reply = await adminRequest('/admin/logs/cleanup', options)
        const { removed } = cleaned(body.category, body.days).read(reply).cleaned
        toast.answer('success', t('operation.cleanupSuccess', { count: formatFigure(removed) }))
        void list.load(1)
      },
    })
  }
  return { change, typedDays, days, ask }
}
