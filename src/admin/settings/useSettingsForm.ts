import { computed, ref, shallowRef, watch } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { useAdminChanges, type AdminChange } from '../frame/useAdminChanges'
import { adminSettingsErrorKey } from './adminSettingsContract'
import { describeRuleChanges } from './describeRuleChanges'
import t from './settingsTexts'
import { useAdminSettings } from './useAdminSettings'

/** All rules in one form: what has come of the last press, and the question before anything is sent. */
export function useSettingsForm() {
  const settings = useAdminSettings()
  const { snapshot, draft, state, patch, mistake, isDirty, isOutdated, save } = settings
  const change = useAdminChanges()
  const toast = useToast()

  const changed = computed(() => Object.keys(patch.value))
  const isLoading = computed(() => state.value === 'loading')
  const canSave = computed(() => isDirty.value && !isOutdated.value && !isLoading.value && !change.busy.value)

  /** The field that has kept the last press from sending anything. */
  const refused = ref<string>()
  const savedCount = ref(0)
  /** What the question is about: the new values, as they read. */
  const asked = shallowRef<Record<string, string>>({})
  function forgetLastPress() {
    refused.value = undefined
    savedCount.value = 0
    change.close()
  }
  watch(draft, forgetLastPress, { deep: true, flush: 'sync' })

  /** Sends what differs. */
  const saving = (): AdminChange => ({
    failed: failure => t(adminSettingsErrorKey(failure)),
    unclear: t('error.unclear'),
    async send() {
      const count = await save()
      if (!count) return
      savedCount.value = count
      toast.answer('success', t('notice.saved', { count }))
    },
  })

  function askToSave() {
    if (!canSave.value) return
    refused.value = mistake.value
    if (mistake.value !== undefined) return
    asked.value = describeRuleChanges(patch.value, snapshot.value!.settings)
    change.ask({
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      text: t('dialog.description', { count: changed.value.length }),
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tick: t('dialog.acknowledge'),
      ...saving(),
    })
  }
  return { ...settings, change, changed, isLoading, canSave, refused, savedCount, asked, saving, askToSave }
}
export type SettingsForm = ReturnType<typeof useSettingsForm>
