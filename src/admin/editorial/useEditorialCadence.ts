import { ref } from 'vue'
import { protectDraft } from '@/shell/recovery/typing'
import { useVersionedSettings } from '../frame/useVersionedSettings'
import t from './cadenceTexts'
import { parseEditorialCadence, type EditorialCadence } from './editorialContracts'

/** How often the editor may publish. */
export function useEditorialCadence() {
  const chosen = ref<EditorialCadence['mode']>('conservative')
  const { held: cadence, ...saving } = useVersionedSettings<EditorialCadence>({
    path: '/admin/project-editorial/cadence',
    parse: parseEditorialCadence,
    fill: ({ mode }) => void (chosen.value = mode),
    differs: ({ mode }) => chosen.value !== mode,
    change: ({ revision }) => ({ revision, mode: chosen.value }),
    conflictCode: 'PROJECT_EDITORIAL_CADENCE_CONFLICT',
    words: t,
  })
  protectDraft(() => saving.isDirty.value)
  return { cadence, chosen, ...saving }
}
