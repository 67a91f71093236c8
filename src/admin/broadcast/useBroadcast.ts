import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { createResendKey } from '@/lib/resendKey'
import { sessionStore } from '@/lib/safeStorage'
import { shortDateAndTime } from '@/lib/shortDate'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChange } from '../frame/useAdminChange'
import {
  checkBroadcast,
  parseBroadcastResult,
  type Broadcast,
  type BroadcastResult,
} from './broadcastContract'
import t from './broadcastTexts'

/** Thousands of messages take their time. */
const SECONDS = 120

const emptyForm: Broadcast = { target: 'all', title: '', body: '', url: '' }

export interface SentBroadcast extends Broadcast, BroadcastResult {
  id: number
}

/** A push message to many people: written, checked, agreed to and sent once. */
export function useBroadcast() {
  const toast = useToast()
  const change = useAdminChange()
  const form = reactive({ ...emptyForm })
  const checked = computed(() => checkBroadcast(form))
  const linkMistake = ref('')
  const notice = ref<{ tone: 'success' | 'warning'; text: string } | null>(null)
  /** What the dialog shows and sends, whatever becomes of the form. */
  const agreed = shallowRef<Broadcast>()
  const history = shallowRef<SentBroadcast[]>([])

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
    if (!broadcast) return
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
    // Until its outcome is known the same broadcast keeps its key, whatever was closed, loaded or sent meanwhile.
    const content = JSON.stringify(broadcast)
    const place = `adminBroadcast:${content}`
    const isRepeated = Boolean(sessionStore.read(place))
    const resendKey = createResendKey(generateUuidV4, place)
    const reply = await adminRequest('/admin/notifications/send', {
      method: 'POST',
      body: broadcast,
      key: resendKey.of(content),
      seconds: SECONDS,
    })
    const result = parseBroadcastResult(reply, broadcast.target)
    resendKey.forget()

    history.value = [{ ...broadcast, ...result, id: history.value.length + 1 }, ...history.value]
    reset()
    const tone = isPartial(result) ? 'warning' : 'success'
    // An earlier attempt may have been the one that went out, perhaps days ago.
    const when = isRepeated ? t('notice.sentAt', { time: shortDateAndTime(result.sent_at) }) : ''
    const text = `${outcomeText(result)} ${when}`.trim()
    notice.value = { tone, text }
    toast.addToast({ type: tone, message: text, isAnswer: true })
  }

  const reset = () => Object.assign(form, emptyForm)

  return { form, checked, linkMistake, notice, agreed, history, change, review, reset }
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
