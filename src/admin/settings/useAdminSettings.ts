import { computed, ref, watch } from 'vue'
import { statusOf } from '@/server/api/requestErrors'
import { inOwnWords, useLoad } from '@/shell/loading/useLoad'
import { isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import type { AdminRules } from './adminRules'
import {
  adminSettingsErrorKey,
  cloneAdminSettingsDraft,
  diffAdminSettingsPatch,
  holdsPatch,
  isSame,
  parseAdminSettingsMutation,
  parseAdminSettingsSnapshot,
  type AdminSettingsPatch,
  type AdminSettingsSnapshot,
} from './adminSettingsContract'
import t from './settingsTexts'

const PATH = '/admin/settings?contract=4'

const read = async (signal?: AbortSignal) => parseAdminSettingsSnapshot(await adminRequest(PATH, { signal }))

/**
 * The settings of the service and a draft of its rules, for screens that change all of them or some. Nothing that somebody
 * else has changed meanwhile is overwritten, and what has been typed stays until it is saved or given up.
 */
export function useAdminSettings() {
  const {
    content: snapshot,
    state,
    errorTitle,
    load,
  } = useLoad(
    async ({ signal }): Promise<AdminSettingsSnapshot> => {
      await findUnanswered()
      const now = await read(signal)
      // What has been typed gives way only once its author knows that it is outdated.
      if (!isDirty.value || isOutdated.value) return now
      isOutdated.value = now.version !== snapshot.value!.version
      return snapshot.value!
    },
    failure => t(adminSettingsErrorKey(failure)),
    inOwnWords,
  )
  const draft = ref<AdminRules | null>(null)
  /** Somebody else has changed the settings: the draft can't be saved any more. */
  const isOutdated = ref(false)
  /** A save without an answer, and the draft at that time. */
  let unanswered: { patch: AdminSettingsPatch; rules: AdminRules } | undefined

  const difference = computed(() =>
    draft.value && snapshot.value
      ? diffAdminSettingsPatch(draft.value, snapshot.value.settings)
      : { patch: {} },
  )
  const patch = computed(() => difference.value.patch)
  const mistake = computed(() => difference.value.mistake)
  const isDirty = computed(() => mistake.value !== undefined || Object.keys(patch.value).length > 0)

  function begin() {
    unanswered = undefined
    isOutdated.value = false
    draft.value = snapshot.value && cloneAdminSettingsDraft(snapshot.value.settings)
  }
  watch(
    snapshot,
    () => {
      begin()
      // What a save gives back is as good as a load.
      state.value = 'ready'
    },
    { flush: 'sync' },
  )

  /** Gives up what has been typed. The settings come anew where they may not be those of the snapshot any more. */
  function reset() {
    const isUncertain = unanswered || isOutdated.value
    begin()
    if (isUncertain) void load()
  }

  /** Saves what differs, and gives the number of fields; 0 when somebody else has been faster. */
  async function save(): Promise<number> {
    const found = await findUnanswered()
    const changed = patch.value
    const count = Object.keys(changed).length
    if (!count || isOutdated.value) return found

    const { version: expectedVersion, settings } = snapshot.value!
    unanswered = { patch: changed, rules: cloneAdminSettingsDraft({ ...settings, ...changed }) }
    try {
      const body = { expectedVersion, settings: changed }
      const reply = await adminRequest(PATH, { method: 'PUT', body })
      snapshot.value = parseAdminSettingsMutation(reply, { expectedVersion, patch: changed })
      return count
    } catch (failure) {
      if (isUnclear(failure)) {
        if (await findUnanswered()) return count
        throw failure
      }
      unanswered = undefined
      if (statusOf(failure) !== 409) throw failure
      isOutdated.value = true
      return 0
    }
  }

  /** Looks whether a save without an answer has been made; before that is known nothing else is sent. */
  async function findUnanswered(): Promise<number> {
    if (!unanswered) return 0
    const { patch, rules } = unanswered
    const now = await read()
    unanswered = undefined
    if (!holdsPatch(now.settings, patch)) return 0

    const typed = draft.value
    snapshot.value = now
    if (!isSame(typed, rules)) {
      draft.value = typed
      isOutdated.value = !isSame(cloneAdminSettingsDraft(now.settings), rules)
    }
    return Object.keys(patch).length
  }

  void load()
  return { snapshot, draft, state, errorTitle, load, patch, mistake, isDirty, isOutdated, reset, save }
}
