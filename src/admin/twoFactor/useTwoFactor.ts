import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { useNow } from '@/lib/useNow'
import type { Run } from '@/lib/useLatest'
import { useLoad } from '@/shell/loading/useLoad'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { adminFailureText } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChanges } from '../frame/useAdminChanges'
import {
  parseAuthenticator,
  parseProtection,
  parseRecoveryCodes,
  type Authenticator,
  type Protection,
} from './twoFactorContracts'
import t from './twoFactorTexts'

const PATH = '/admin/security/two-factor'

/** What is asked of the administrator, or shown to them this once. */
type Step =
  | { name: 'password' | 'disable' | 'recovery' }
  | { name: 'scan'; authenticator: Authenticator }
  | { name: 'codes'; codes: string[] }

/** The second factor of whoever is signed in. Secrets are kept nowhere but in the step that shows them. */
export function useTwoFactor(changed: (isOn: boolean) => void) {
  const protection = useLoad(read, () => t('error.load'), adminFailureText)
  const { content: shown, state } = protection
  const change = useAdminChanges(protection)

  const step = shallowRef<Step | null>(null)
  // Of codes that nobody has saved yet a reload would leave nothing.
  protectDraft(() => step.value !== null)
  const password = ref('')
  const code = ref('')
  const mistake = ref('')
  const news = ref<'success.enabled' | 'success.disabled'>()
  /** Whether the last step was taken, nobody knows. */
  let isUnclear = false
  const toast = useToast()
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  function go(next: Step | null) {
    step.value = next
    password.value = code.value = mistake.value = ''
  }

  async function read({ signal }: Run): Promise<Protection> {
    const before = shown.value
    const now = parseProtection(await adminRequest(PATH, { signal }))
    // A step that was taken meanwhile knows better, and may be showing codes.
    if (shown.value !== before) return shown.value!
    if (before && (before.isOn !== now.isOn || before.codesLeft !== now.codesLeft)) {
      go(null)
      const hasNewCodes = now.isOn && (!before.isOn || now.codesLeft > before.codesLeft)
      // Otherwise they stand on another screen, and a new set would make them worthless.
      if (hasNewCodes && isUnclear) mistake.value = t('recovery.lost')
      else if (before.isOn !== now.isOn) news.value = now.isOn ? 'success.enabled' : 'success.disabled'
      changed(now.isOn)
    }
    return now
  }

  function post(
    path: string,
    body: object,
    take: (reply: unknown) => void,
    { failed, unclear }: { failed: string; unclear: string },
  ) {
    mistake.value = ''
    news.value = undefined
    isUnclear = false
    return change.make({
      send: async () => take(await adminRequest(PATH + path, { method: 'POST', body })),
      failed,
      unclear,
      tell(text) {
        mistake.value = text
        isUnclear = text === unclear
      },
    })
  }

  function showCodes(reply: unknown) {
    const codes = parseRecoveryCodes(reply)
    if (isLeft) return void toast.answer('warning', t('recovery.unseen'))
    go({ name: 'codes', codes })
    shown.value = { isOn: true, codesLeft: 10, replaceableUntil: 0 }
  }

  async function setUp() {
    const sent = password.value
    password.value = ''
    await post(
      '/setup',
      { password: sent },
      reply => go({ name: 'scan', authenticator: parseAuthenticator(reply) }),
      { failed: t('error.setup'), unclear: t('error.noQr') },
    )
  }
  const enable = () =>
    post(
      '/enable',
      { code: code.value },
      reply => {
        showCodes(reply)
        news.value = 'success.enabled'
        changed(true)
      },
      { failed: t('error.enable'), unclear: t('error.unclear') },
    )
  const disable = () =>
    post(
      '/disable',
      { password: password.value, code: code.value },
      () => {
        go(null)
        shown.value = { isOn: false, codesLeft: 0, replaceableUntil: 0 }
        news.value = 'success.disabled'
        changed(false)
      },
      { failed: t('error.disable'), unclear: t('error.unclear') },
    )
  const renewCodes = () =>
    post('/recovery-codes', { password: password.value, code: code.value }, showCodes, {
      failed: t('recovery.failed'),
      unclear: t('recovery.unclear'),
    })

  const ways = { password: setUp, scan: enable, disable, recovery: renewCodes }
  function send() {
    const name = step.value?.name
    if (name && name !== 'codes') void ways[name]()
  }

  const now = useNow(1000)
  void protection.load()

  return {
    protection,
    busy: computed(() => change.busy.value || state.value === 'loading'),
    isReplaceable: computed(() => Number(shown.value?.replaceableUntil) > now.value),
    step,
    go,
    password,
    code,
    mistake,
    news,
    /** Sends what the step asks for. */
    send,
  }
}
