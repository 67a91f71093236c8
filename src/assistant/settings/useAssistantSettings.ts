import { ref, shallowRef, watch } from 'vue'
import { codedError } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { failureText } from '@/shell/errorTexts/failureText'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { classifyAssistantError } from '../delivery/classifyAssistantError'
import { clearPrivacyFence, purgePlaintext } from '../delivery/wiping'
import { assistantMessageText } from '../messages'
import { parseAssistantStatus } from './assistantStatus'
import {
  buildAssistantPreferenceMutation,
  hasOutdatedConsent,
  isAllowed,
  type PermissionIdOrAll,
} from './permissions'
import t from './settingsTexts'

/** Consent is withdrawn, but answers may still be on this device. */
const ANSWERS_LEFT = 'ASSISTANT_ANSWERS_LEFT'

/** One permission given or taken back, or all that is stored deleted. */
export interface SettingsChange {
  key: PermissionIdOrAll | 'purge'
  value: boolean
}

/** What the assistant may do for this person, and how they change that. */
export function useAssistantSettings({
  ownerUserId,
  hide,
}: {
  ownerUserId: string
  /** Ends the question on its way, and takes every answer from the screen at once. */
  hide: () => void
}) {
  const {
    content: status,
    state,
    errorTitle: loadError,
    load,
  } = useLoad(async () => parseAssistantStatus(await apiService.getAssistantStatus()))
  // Without a certain answer nothing is allowed.
  watch(state, now => now === 'error' && (status.value = null), { flush: 'sync' })

  /** The last change, and what it has come to, when it has come to something. */
  const changed = shallowRef<SettingsChange['key'] | null>(null)
  const outcome = shallowRef<'saved' | 'purged' | null>(null)
  const saving = useSending(save, () => t('saveError'), explain)

  async function save(run: Run, change: SettingsChange) {
    const { key, value } = change
    changed.value = key
    outcome.value = null
    const send = request(change)
    const switchesAssistant = ['assistant', 'all', 'purge'].includes(key)
    const { fence, failure } = switchesAssistant ? await wipeAnswers() : {}
    if (failure && value) throw failure
    if (!run.current) return
    // A device that can't wipe its answers must not keep anybody from taking their consent back.
    const now = await send().catch(refusal => settleConflict(refusal, change))
    if (!run.current) return
    status.value = now
    if (fence && value && now.authorized.assistantEnabled) await clearPrivacyFence(ownerUserId, fence)
    if (run.current) outcome.value = key === 'purge' ? 'purged' : 'saved'
    if (failure) throw codedError(ANSWERS_LEFT)
  }

  /** Of the answers that wait here none stays. No more are taken in until the assistant is switched on again. */
  async function wipeAnswers(): Promise<{ fence?: string; failure?: unknown }> {
    hide()
    return purgePlaintext(ownerUserId).then(
      fence => ({ fence }),
      (failure: unknown) => ({ failure }),
    )
  }

  /** Built from what the person sees, before anything else happens. */
  function request({ key, value }: SettingsChange) {
    const { revision } = status.value!
    if (key === 'purge') return async () => parseAssistantStatus(await apiService.purgeAssistantPreferences())
    const body = buildAssistantPreferenceMutation(status.value!, key, value)
    return async () => parseAssistantStatus(await apiService.updateAssistantPreferences(body, revision))
  }

  /** Another device was faster; or this one was, and only the reply was lost. Then all is as it should be. */
  async function settleConflict(failure: unknown, { key, value }: SettingsChange) {
    if (classifyAssistantError(failure).code !== 'ASSISTANT_PREFERENCE_CONFLICT') throw failure
    await load()
    const now = status.value
    if (!now || key === 'purge' || isAllowed(now, key) !== value || (value && hasOutdatedConsent(now)))
      throw failure
    return now
  }

  /** What the person is asked about, with its text in front of them; the last one while its dialog leaves. */
  const asked = shallowRef<SettingsChange | null>(null)
  const isAsking = ref(false)
  function ask(key: SettingsChange['key'], value = key !== 'purge') {
    saving.error.value = ''
    asked.value = { key, value }
    isAsking.value = true
  }

  void load()
  return { status, state, loadError, load, changed, outcome, saving, asked, isAsking, ask }
}

function explain(failure: unknown, saveError: string): string {
  const { code } = classifyAssistantError(failure)
  if (code === ANSWERS_LEFT) return assistantMessageText('profile.assistant.answersLeft')
  if (code === 'ASSISTANT_PREFERENCE_CONFLICT') return t('conflict')
  if (code === 'ASSISTANT_CONSENT_REQUIRED') return t('consentRequired')
  if (['ASSISTANT_ACCOUNT_INACTIVE', 'ASSISTANT_SESSION_REVOKED'].includes(code)) return t('sessionExpired')
  if (code.startsWith('ASSISTANT_ENTITLEMENT_')) return t('lockedBody')
  return `${saveError} ${failureText(failure, '')}`.trim()
}
