import { computed, ref, shallowRef, watch } from 'vue'
import type { Run } from '@/lib/useLatest'
import { useSending } from '@/shell/loading/useSending'
import { protectDraft } from '@/shell/recovery/typing'
import { errorCodeOf } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { createSave } from '../frame/createSave'
import t from './cadenceTexts'
import { parseEditorialCadence, type EditorialCadence } from './editorialContracts'

/** How often the editor may publish: loaded, chosen, and saved on its own. */
export function useEditorialCadence() {
  const cadence = shallowRef<EditorialCadence>()
  const chosen = ref<EditorialCadence['mode']>('conservative')
  const isSaved = ref(false)
  const { send, onItsWay, error } = useSending(
    (run, step: (run: Run) => Promise<unknown>) => step(run),
    () => t('failed'),
    (failure, fallback) =>
      errorCodeOf(failure) === 'PROJECT_EDITORIAL_CADENCE_CONFLICT' ? t('conflict') : fallback,
  )
  const saveOnce = createSave()

  const isDirty = computed(() => Boolean(cadence.value && chosen.value !== cadence.value.mode))
  protectDraft(() => isDirty.value)
  watch(isDirty, dirty => dirty && (isSaved.value = false))

  const ask = async ({ signal }: Run, options?: { method: 'PUT'; body: EditorialCadence }) =>
    parseEditorialCadence(
      await adminRequest('/admin/project-editorial/cadence', { ...options, signal, seconds: 30 }),
    )
  function take(now: EditorialCadence) {
    cadence.value = now
    chosen.value = now.mode
  }

  async function load(run: Run) {
    isSaved.value = false
    take(await ask(run))
  }
  async function save(run: Run) {
    const body = { revision: cadence.value!.revision, mode: chosen.value }
    const now = await saveOnce(
      () => ask(run, { method: 'PUT', body }),
      () => ask(run),
      ({ mode }) => mode === body.mode,
    )
    take(now)
    isSaved.value = true
  }
  void send(load)

  return {
    cadence,
    chosen,
    isDirty,
    isSaved,
    steps: { load, save },
    send,
    /** The step that is under way. */
    step: onItsWay,
    error,
    /** Back to what holds. */
    reset: () => {
      take(cadence.value!)
      isSaved.value = false
    },
  }
}
