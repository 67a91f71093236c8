import { computed, ref, watch } from 'vue'
import * as v from 'valibot'
import { keptText } from '@/lib/keptText'
import { parseJson } from '@/lib/unknown'
import { adminProfile } from '../../access/adminSession'
import { useVersionedSettings } from '../../frame/useVersionedSettings'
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

/**
 * Leaves out unchanged permissions, because the service withdraws waiting posts when one changes.
 * `projectAiEnabled` goes along with those that depend on it, even unchanged.
 */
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

/** How the service may publish to Instagram by itself. */
export function useInstagramPublicationControls() {
  const draft = ref<Draft>()
  /** What is changed waits while somebody looks at another channel, or signs in there. */
  const kept = keptText(`adminInstagramControls:${adminProfile.value!.id}`)

  const { held: controls, ...saving } = useVersionedSettings<Controls>({
    path: '/admin/integrations/instagram/publications',
    parse: parseInstagramPublicationControls,
    fill: now => void (draft.value = { ...now }),
    restore() {
      const { success, output } = v.safeParse(Draft, parseJson(kept.value))
      if (success && differs(output, controls.value!)) draft.value = output
    },
    differs: now => differs(draft.value!, now),
    change: now => controlsToSave(draft.value!, now),
    conflictCode: 'INSTAGRAM_PUBLICATION_CONFLICT',
    words: key => t(`control.${key}`),
  })
  watch(
    () => (saving.isDirty.value ? JSON.stringify(draft.value) : ''),
    changed => (kept.value = changed),
  )

  const isValid = computed(() => {
    const limit = draft.value?.dailyLimit
    return Number.isSafeInteger(limit) && Number(limit) >= 1 && Number(limit) <= 20
  })
  return { controls, draft, isValid, ...saving }
}
