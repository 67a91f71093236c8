import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { shortDateAndTime } from '@/lib/formatDate'
import { keptText } from '@/lib/keptText'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { adminProfile, adminSignInId } from '../access/adminSession'
import { adminRequest } from '../frame/adminRequest'
import { createRetryableAttempts, type Attempt } from '../frame/createRetryableAttempts'
import { isSame } from '../frame/isSame'
import { useAdminChanges } from '../frame/useAdminChanges'
import {
  Broadcast,
  BROADCAST_TARGETS,
  parseBroadcastResult,
  readBroadcastForm,
  type BroadcastResult,
} from './broadcastContract'
import t from './broadcastTexts'

/** Thousands of messages take their time. */
const SECONDS = 120

const emptyForm: Broadcast = { target: 'all', title: '', body: '', url: '' }

export interface SentBroadcast extends Broadcast, BroadcastResult {
  id: number
}

/** Nobody gets the same twice. */
const attempts = createRetryableAttempts('adminBroadcasts', Broadcast)

/** What has gone out since this sign-in. Whoever comes back from another screen mustn't think that nothing has. */
const history = shallowRef<SentBroadcast[]>([])
let historyOf = ''

/** A push message to many people: written, checked, agreed to and sent once. */
export function useBroadcast() {
  const toast = useToast()
  const change = useAdminChanges()
  const adminId = adminProfile.value!.id
  /** What is being written waits while somebody looks at another screen, or signs in again. */
  const kept = (name: keyof Broadcast) => keptText(`adminBroadcast:${adminId}:${name}`)
  const audience = kept('target')
  const form = reactive({
    target: computed({
      get: () => BROADCAST_TARGETS.find(known => known === audience.value) ?? 'all',
      set: chosen => (audience.value = chosen),
    }),
    title: kept('title'),
    body: kept('body'),
    url: kept('url'),
  })
  const checked = computed(() => readBroadcastForm(form))
  const linkMistake = ref('')
  const notice = ref<{ tone: 'success' | 'warning'; text: string } | null>(null)
  /** What the dialog shows and sends, whatever becomes of the form. */
  const agreed = shallowRef<Broadcast>()
  if (historyOf !== adminSignInId.value) history.value = []
  historyOf = adminSignInId.value
  // A new build has to wait: it would take away the only list of what has gone out.
  protectDraft(() => history.value.length > 0)

  attempts.read()
  /** Those that may have gone out, but for the one that is on its way just now. */
  const unconfirmed = computed(() =>
    attempts.all.value.filter(attempt => attempt.adminId === adminId && attempt.isOpen && !change.busy.value),
  )

  // At once, or clearing the form would take away the notice that comes after it.
  watch(
    form,
    () => {
      linkMistake.value = ''
      notice.value = null
    },
    { flush: 'sync' },
  )

  function review() {
    const { broadcast, mistake = '' } = checked.value
    linkMistake.value = mistake
    if (broadcast) ask(broadcast)
  }

  function ask(broadcast: Broadcast) {
    agreed.value = broadcast
    change.ask({
      eyebrow: t('dialog.eyebrow'),
      title: t('dialog.title'),
      text: t('dialog.description', { target: t(`target.${broadcast.target}.label`) }),
      action: t('dialog.confirm'),
      busyText: t('dialog.pending'),
      tone: 'warning',
      tick: t('dialog.acknowledge'),
      failed: t('operation.sendFailed'),
      unclear: t('operation.unclear'),
      send: () => send(broadcast),
    })
  }

  async function send(broadcast: Broadcast) {
    const { isRepeated, ...result } = await attempts.send(broadcast, adminId, request)

    history.value = [{ ...broadcast, ...result, id: history.value.length + 1 }, ...history.value]
    // One that was sent again from the notice leaves what is being written.
    if (isSame(checked.value.broadcast, broadcast)) reset()
    const tone = isPartial(result) ? 'warning' : 'success'
    // An earlier attempt may have been the one that went out, perhaps hours ago.
    const when = isRepeated ? t('notice.sentAt', { time: shortDateAndTime(result.sent_at) }) : ''
    const text = `${outcomeText(result)} ${when}`.trim()
    notice.value = { tone, text }
    toast.addToast({ type: tone, message: text, isAnswer: true })
  }

  const reset = () => Object.assign(form, emptyForm)

  return { form, checked, linkMistake, notice, agreed, history, unconfirmed, change, review, ask, reset }
}

async function request({ matter: broadcast, key, isOpen }: Attempt<Broadcast>) {
  const reply = await adminRequest('/admin/notifications/send', {
    method: 'POST',
    body: broadcast,
    key,
    seconds: SECONDS,
  })
  return { ...parseBroadcastResult(reply, broadcast.target), isRepeated: isOpen }
}

/** Not everybody has got it for certain. */
export const isPartial = ({ failed, unconfirmed }: BroadcastResult) => failed + unconfirmed > 0

function outcomeText(result: BroadcastResult): string {
  const [delivered, failed, unconfirmed] = [result.delivered, result.failed, result.unconfirmed].map(count =>
    formatFigure(count),
  ) as [string, string, string]
  if (!result.recipients) return t('notice.noRecipients')
  if (result.unconfirmed) return t('notice.unconfirmed', { delivered, failed, unconfirmed })
  return result.failed ? t('notice.partial', { delivered, failed }) : t('notice.sent', { count: delivered })
}
