import { computed, ref, watch } from 'vue'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { statusOf } from '@/server/api/requestErrors'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { protectDraft } from '@/shell/recovery/typing'
import { isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { isSame } from '../frame/isSame'
import type { AdminRules } from './adminRules'
import {
  adminSettingsErrorKey,
  cloneAdminSettingsDraft,
  diffAdminSettingsPatch,
  holdsPatch,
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
    ({ signal }) =>
      inTurn(async (): Promise<AdminSettingsSnapshot> => {
        const now = await read(signal)
        if (!isDirty.value || JSON.stringify(draft.value) === givenUp) return now
        findUnanswered(now)
        return snapshot.value!
      }),
    failure => t(adminSettingsErrorKey(failure)),
    fallbackTextOnly,
  )
  /** A load that passes a save would bring the settings of before. */
  const inTurn = createSerialQueue()
  const draft = ref<AdminRules | null>(null)
  /** Somebody else has changed the settings: the draft can't be saved any more. */
  const isOutdated = ref(false)
  /** A draft whose author wants the settings of now instead; it stays until they have come. */
  let givenUp = ''
  /** Saves of this snapshot without an answer, and the draft at that time; the last one first. */
  let unanswered: { patch: AdminSettingsPatch; rules: AdminRules }[] = []

  const difference = computed(() =>
    draft.value && snapshot.value
      ? diffAdminSettingsPatch(draft.value, snapshot.value.settings)
      : { patch: {} },
  )
  const patch = computed(() => difference.value.patch)
  const mistake = computed(() => difference.value.mistake)
  const isDirty = computed(() => mistake.value !== undefined || Object.keys(patch.value).length > 0)
  // Switches are no typing that a reload would notice.
  protectDraft(() => isDirty.value)

  function begin() {
    unanswered = []
    givenUp = ''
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
    const isUncertain = unanswered.length || isOutdated.value
    begin()
    if (isUncertain) void load()
  }

  /** Takes the settings of now in place of what has been typed. */
  function loadFresh() {
    givenUp = JSON.stringify(draft.value)
    return load()
  }

  /** Saves what differs, and gives the number of fields; 0 when somebody else has been faster. */
  async function save(): Promise<number> {
    const found = await lookForUnanswered()
    const changed = patch.value
    const count = Object.keys(changed).length
    if (!count || isOutdated.value) return found

    const { version: expectedVersion, settings } = snapshot.value!
    try {
      const body = { expectedVersion, settings: changed }
      const reply = await adminRequest(PATH, { method: 'PUT', body })
      snapshot.value = parseAdminSettingsMutation(reply, { expectedVersion, patch: changed })
      return count
    } catch (failure) {
      if (isUnclear(failure)) {
        unanswered.unshift({ patch: changed, rules: cloneAdminSettingsDraft({ ...settings, ...changed }) })
      } else if (statusOf(failure) === 409) isOutdated.value = true
      else throw failure
      // What was in its way may be an earlier save of ours that has arrived late.
      const found = await lookForUnanswered()
      if (found || isOutdated.value) return found
      throw failure
    }
  }

  /** Before it is known what has become of them, nothing else is sent. */
  const lookForUnanswered = async () => (unanswered.length ? findUnanswered(await read()) : 0)

  /**
   * Gives the number of fields of a save without an answer that has been made after all. If there is none, any other
   * change was somebody else's.
   */
  function findUnanswered(now: AdminSettingsSnapshot): number {
    const made = unanswered.find(({ patch }) => holdsPatch(now.settings, patch))
    if (!made) {
      isOutdated.value ||= now.version !== snapshot.value!.version
      return 0
    }
    const typed = draft.value
    snapshot.value = now
    if (!isSame(typed, made.rules)) {
      draft.value = typed
      isOutdated.value = !isSame(cloneAdminSettingsDraft(now.settings), made.rules)
    }
    return Object.keys(made.patch).length
  }

  void load()
  return {
    snapshot,
    draft,
    state,
    errorTitle,
    load,
    loadFresh,
    patch,
    mistake,
    isDirty,
    isOutdated,
    reset,
    save: () => inTurn(save),
  }
}
