import { computed, ref, watch } from 'vue'
import { inOwnWords, useLoad } from '@/shell/loading/useLoad'
import { errorCodeOf, isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChange } from '../frame/useAdminChange'
import t from './cadenceTexts'
import { parseEditorialCadence, type EditorialCadence } from './editorialContracts'

const ask = async (options: Parameters<typeof adminRequest>[1]) =>
  parseEditorialCadence(await adminRequest('/admin/project-editorial/cadence', { seconds: 30, ...options }))

/** How often the editor may publish, and the choice that is still to be saved. */
export function useEditorialCadence() {
  const {
    content: cadence,
    state,
    errorTitle,
    load,
  } = useLoad(
    ({ signal }) => ask({ signal }),
    () => t('failed'),
    inOwnWords,
  )
  const change = useAdminChange()
  const chosen = ref<EditorialCadence['mode']>('conservative')
  const isSaved = ref(false)
  const mistake = ref('')
  /** The reply to a save was lost: it may have been made, or still be on its way. */
  let isUnanswered = false

  const isDirty = computed(() => Boolean(cadence.value) && chosen.value !== cadence.value?.mode)
  watch(
    cadence,
    (now, before) => {
      // A load that comes by itself, once the connection is back, leaves a choice that isn't saved yet.
      if (now && (!before || chosen.value === before.mode)) chosen.value = now.mode
      // What a save gives back is as good as a load.
      state.value = 'ready'
    },
    { flush: 'sync' },
  )
  watch(isDirty, isDirty => isDirty && (isSaved.value = false))

  function forgetLastPress() {
    isSaved.value = false
    mistake.value = ''
  }

  async function put({ revision }: EditorialCadence, mode: EditorialCadence['mode']) {
    try {
      cadence.value = await ask({ method: 'PUT', body: { revision, mode } })
    } catch (failure) {
      isUnanswered ||= isUnclear(failure)
      const now = isUnanswered ? await ask({}) : null
      if (now?.mode !== mode) throw failure
      cadence.value = now
    }
    isUnanswered = false
    isSaved.value = true
  }

  function save() {
    const [before, mode] = [cadence.value, chosen.value]
    if (!before || !isDirty.value) return
    forgetLastPress()
    void change.make({
      send: () => put(before, mode),
      failed: failure =>
        t(errorCodeOf(failure) === 'PROJECT_EDITORIAL_CADENCE_CONFLICT' ? 'conflict' : 'failed'),
      unclear: t('failed'),
      tell: text => (mistake.value = text),
    })
  }
  function reset() {
    if (cadence.value) chosen.value = cadence.value.mode
    isSaved.value = false
  }
  function refresh() {
    forgetLastPress()
    void load()
  }

  void load()
  return {
    cadence,
    chosen,
    isDirty,
    isSaved,
    mistake: computed(() => mistake.value || (state.value === 'error' && !change.busy.value ? errorTitle.value : '')),
    busy: computed(() => state.value === 'loading' || change.busy.value),
    save,
    reset,
    refresh,
  }
}
