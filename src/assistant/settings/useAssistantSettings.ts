import { computed, shallowRef } from 'vue'
import { defineTexts } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { parseAssistantStatus, type PreferenceKey } from './assistantStatus'

const t = defineTexts('profile.assistant', {
  loadError: [
    'Не удалось загрузить настройки AI-помощника. Данные не изменены.',
    'The settings of the AI assistant could not be loaded. Nothing has been changed.',
  ],
  saveError: [
    'Не удалось сохранить настройки AI-помощника.',
    'The settings of the AI assistant could not be saved.',
  ],
})

/** What the assistant may do for this person, and how they change that. */
export function useAssistantSettings(_talk: { ownerUserId: string; hide: () => void }) {
  const loading = useLoad(
    async () => parseAssistantStatus(await apiService.getAssistantStatus()),
    () => t('loadError'),
  )
  /** Without a certain answer nothing is allowed. */
  const status = computed(() => (loading.state.value === 'error' ? null : loading.content.value))
  const savedKey = shallowRef<PreferenceKey | 'all' | null>(null)

  const saving = useSending<{ key: PreferenceKey | 'all'; value: boolean }>(
    async (run, { key, value }) => {
      const { requiredVersion, requiredBindingRevision } = status.value!.consent
      const consent = { consent_version: requiredVersion, consent_binding_revision: requiredBindingRevision }
      const reply = await apiService.updateAssistantPreferences(
        { assistant_enabled: value, ...(value && consent) },
        status.value!.revision,
      )
      if (!run.current) return
      loading.content.value = parseAssistantStatus(reply)
      savedKey.value = key
    },
    () => t('saveError'),
  )
  void loading.load()

  return { status, state: loading.state, errorTitle: loading.errorTitle, load: loading.load, saving }
}
export type AssistantSettings = ReturnType<typeof useAssistantSettings>
