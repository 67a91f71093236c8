import { computed, ref, watch } from 'vue'
import { inOwnWords, useLoad } from '@/shell/loading/useLoad'
import { adminProfile } from '../access/adminSession'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChange } from '../frame/useAdminChange'
import { parseEditorialRun, type EditorialRun } from './editorialContracts'
import { claimRunId, forgetRunId, readRunId } from './runIdentity'
import t from './runTexts'

const PATH = '/admin/project-editorial/runs'
/** The editor takes its time. */
const SECONDS = 60

/** One run of the editor, from the press that begins it to what has come of it in each channel. */
export function useEditorialRun() {
  const adminId = adminProfile.value?.id
  const id = ref('')
  const {
    content: told,
    state,
    errorTitle,
    load,
  } = useLoad(
    async ({ signal }): Promise<EditorialRun | null> => {
      const asked = (id.value = readRunId(adminId))
      if (!asked) return null
      return parseEditorialRun(await adminRequest(`${PATH}/${asked}`, { signal, seconds: SECONDS }), asked)
    },
    () => t('failed'),
    inOwnWords,
  )
  /** Without a reply it is looked up at once what has become of the run. */
  const change = useAdminChange({ load })
  const mistake = ref('')
  // What a press brings back is as good as a look.
  watch(
    told,
    now => {
      if (!now) return
      mistake.value = ''
      state.value = 'ready'
    },
    { flush: 'sync' },
  )

  /** Begins a run, or goes on with the one there is. */
  function start() {
    mistake.value = ''
    return change.make({
      async holds() {
        const claimed = await claimRunId(adminId, id.value)
        if (claimed) id.value = claimed
        return Boolean(claimed)
      },
      outdated: t('notKept'),
      async send() {
        const requestId = id.value
        const reply = await adminRequest(PATH, { method: 'POST', body: { requestId }, seconds: SECONDS })
        told.value = parseEditorialRun(reply, requestId)
      },
      failed: () => t('failed'),
      unclear: t('failed'),
      tell: text => (mistake.value = text),
    })
  }
  function refresh() {
    mistake.value = ''
    return load()
  }

  /** Makes room for the next run. Where another tab has begun it already, that one is shown. */
  async function prepareNext() {
    mistake.value = ''
    const isForgotten = await forgetRunId(adminId, id.value).catch(() => false)
    if (isForgotten) await load()
    else mistake.value = t('failed')
  }

  void load()
  return {
    id,
    run: computed(() => (told.value?.requestId === id.value ? told.value : null)),
    mistake: computed(() => mistake.value || (state.value === 'error' && !change.busy.value ? errorTitle.value : '')),
    isLoading: computed(() => state.value === 'loading'),
    busy: computed(() => state.value === 'loading' || change.busy.value),
    start,
    refresh,
    prepareNext,
  }
}
