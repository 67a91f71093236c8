import { ref, watch } from 'vue'
import * as v from 'valibot'
import { count, defineContract, object } from '@/lib/defineContract'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { FullDiagnostic, readDiagnosticLogs, ServerStatus } from './diagnosticReplies'
import t from './diagnosticsTexts'
import type { LOG_CATEGORIES } from '../logs/logCategories'

/** For what may take longer than other requests. */
const LONG_SECONDS = 60
const KEPT_DAYS = 7

const file = v.union([
  v.pipe(v.string(), v.nonEmpty()),
  object({ category: v.pipe(v.string(), v.nonEmpty()) }),
])
const Cleaned = defineContract(
  'DIAGNOSTIC_CLEANUP_UNCONFIRMED',
  object({
    data: object({ daysToKeep: v.literal(KEPT_DAYS), removed: count, kept: count, files: v.array(file) }),
  }),
)

/** How the service is: its state, each of its parts, and what it has noted lately. */
export function useDiagnostics() {
  const toast = useToast()
  const status = useLoad(
    async ({ signal }) => ServerStatus.read(await adminRequest('/diagnostics/status', { signal })).data,
    () => t('status.failed'),
    fallbackTextOnly,
  )
  /** It stays when the next check fails: there has been one. */
  const lastCheck = ref('')
  const full = useLoad(
    async ({ signal }) => {
      const reply = await adminRequest('/diagnostics/full', { signal, seconds: LONG_SECONDS })
      const { data } = FullDiagnostic.read(reply)
      lastCheck.value = data.timestamp
      return data
    },
    () => t('details.failed'),
    fallbackTextOnly,
  )
  const category = ref<(typeof LOG_CATEGORIES)[number]>('system')
  const logs = useLoad(
    async ({ signal }) => {
      const path = `/diagnostics/logs/${category.value}?lines=100`
      return readDiagnosticLogs(await adminRequest(path, { signal }), category.value)
    },
    () => t('logs.failed'),
    fallbackTextOnly,
  )
  watch(category, () => {
    logs.content.value = null
    void logs.load()
  })

  // Nothing may say that the service works when it has just failed to.
  for (const { state, content } of [status, full, logs]) {
    watch(state, now => now === 'error' && (content.value = null), { flush: 'sync' })
  }
  for (const { load } of [status, full, logs]) void load()

  /** Its result may stand out of sight of whoever has pressed the button. */
  async function renew(part: 'status' | 'full') {
    const { load, state, errorTitle } = part === 'status' ? status : full
    await load()
    if (state.value === 'error') toast.answer('error', errorTitle.value)
    if (state.value === 'ready') {
      toast.answer('success', t(part === 'status' ? 'toast.statusUpdated' : 'toast.fullComplete'))
    }
  }

  const change = useAdminChanges(logs)
  const clean = () =>
    change.ask({
      eyebrow: t('cleanup.eyebrow'),
      title: t('cleanup.title'),
      text: t('cleanup.description', { days: KEPT_DAYS }),
      action: t('cleanup.confirm'),
      busyText: t('cleanup.pending'),
      tone: 'warning',
      failed: () => t('cleanup.failed'),
      unclear: t('cleanup.failed'),
      async send() {
        const body = { daysToKeep: KEPT_DAYS }
        const options = { method: 'POST', body, seconds: LONG_SECONDS } as const
        const { removed } = Cleaned.read(await adminRequest('/diagnostics/cleanup', options)).data
        // While it loads, the button that asked can't take the focus back.
        await logs.load()
        toast.answer('success', t('cleanup.success', { count: formatFigure(removed) }))
      },
    })

  return { status, full, lastCheck, category, logs, renew, change, clean }
}
export type DiagnosticsState = ReturnType<typeof useDiagnostics>
