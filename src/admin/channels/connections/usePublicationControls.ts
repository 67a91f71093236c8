import { computed, ref, shallowRef, watch } from 'vue'
import * as v from 'valibot'
import { keptText } from '@/lib/keptText'
import { parseJson } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { useSending } from '@/shell/loading/useSending'
import { adminProfile } from '../../access/adminSession'
import { errorCodeOf } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { createSave } from '../../frame/createSave'
import {
  parseInstagramPublicationControls,
  type InstagramPublicationControls as Controls,
} from '../../instagram/adminInstagramPublicationContract'
import t from './controlTexts'

/** Permissions that hold only together with that for the project’s own material. */
const DEPENDENT = ['newsAiEnabled', 'projectVideoAiEnabled'] as const
const NAMES = ['paused', 'dailyLimit', 'projectAiEnabled', ...DEPENDENT] as const

/** What can be set. A number that is cleared is an empty text. */
const Draft = v.object({
  /** What it began with: it never overwrites what somebody else has set meanwhile. */
  revision: v.string(),
  paused: v.boolean(),
  dailyLimit: v.union([v.number(), v.literal('')]),
  projectAiEnabled: v.boolean(),
  newsAiEnabled: v.boolean(),
  projectVideoAiEnabled: v.boolean(),
})
type Draft = v.InferOutput<typeof Draft>

const differs = (draft: Draft, controls: Controls) => NAMES.some(name => draft[name] !== controls[name])

/** The service takes back what is waiting when a permission changes, so only those that change are sent. */
export function controlsToSave(draft: Draft, controls: Controls) {
  const { revision, paused, dailyLimit, projectAiEnabled } = draft
  const dependent = DEPENDENT.filter(name => projectAiEnabled && draft[name] !== controls[name])
  return {
    revision,
    paused,
    dailyLimit,
    ...((dependent.length || projectAiEnabled !== controls.projectAiEnabled) && { projectAiEnabled }),
    ...Object.fromEntries(dependent.map(name => [name, draft[name]])),
  }
}

/** How the service may publish to Instagram by itself: loaded, changed in a form, and saved as a whole. */
export function usePublicationControls() {
  const controls = shallowRef<Controls>()
  const draft = ref<Draft>()
  const isSaved = ref(false)
  const { send, onItsWay, error } = useSending(
    (run, step: (run: Run) => Promise<unknown>) => step(run),
    () => t('control.failed'),
    (failure, fallback) =>
      errorCodeOf(failure) === 'INSTAGRAM_PUBLICATION_CONFLICT' ? t('control.conflict') : fallback,
  )
  const saveOnce = createSave()

  const isDirty = computed(() => Boolean(controls.value && differs(draft.value!, controls.value)))
  const isValid = computed(() => {
    const limit = draft.value?.dailyLimit
    return Number.isSafeInteger(limit) && Number(limit) >= 1 && Number(limit) <= 20
  })
  watch(isDirty, dirty => dirty && (isSaved.value = false))

  /** What is changed waits while somebody looks at another channel, or signs in there. */
  const kept = keptText(`adminInstagramControls:${adminProfile.value!.id}`)
  watch(
    () => (isDirty.value ? JSON.stringify(draft.value) : ''),
    changed => (kept.value = changed),
  )

  const ask = async ({ signal }: Run, options?: { method: 'PUT'; body: object }) =>
    parseInstagramPublicationControls(
      await adminRequest('/admin/integrations/instagram/publications', { ...options, signal, seconds: 30 }),
    )
  function take(now: Controls) {
    controls.value = now
    draft.value = { ...now }
  }

  async function load(run: Run) {
    isSaved.value = false
    take(await ask(run))
    const { success, output } = v.safeParse(Draft, parseJson(kept.value))
    if (success && differs(output, controls.value!)) draft.value = output
  }
  async function save(run: Run) {
    const body = controlsToSave(draft.value!, controls.value!)
    const now = await saveOnce(
      () => ask(run, { method: 'PUT', body }),
      () => ask(run),
      now => !differs(draft.value!, now),
    )
    take(now)
    isSaved.value = true
  }
  void send(load)

  return {
    controls,
    draft,
    isSaved,
    isDirty,
    isValid,
    steps: { load, save },
    send,
    /** The step that is under way. */
    step: onItsWay,
    error,
    /** Back to what holds. */
    reset: () => {
      take(controls.value!)
      isSaved.value = false
    },
  }
}
