import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import type { Tone } from '@/ui/tone'
import { adminFailureText, isUnclear } from './adminFailures'
import t from './frameTexts'

export interface AdminChange {
  /**
   * Sends what was asked about, never what a form says by now, and shows what has come of it. Only where a second time
   * would do harm does it need the key, which stays the same for all attempts from one dialog.
   */
  send(key: string): Promise<unknown>
  /** False: the record isn't any more what was shown, and nothing is sent. */
  holds?(): boolean | Promise<boolean>
  /** Says so, or that the record is gone, where the usual words don't tell people what to do. */
  outdated?: string
  /** Why it has failed, where the service doesn't say it. */
  failed: string | ((failure: unknown) => string)
  /** The reply was lost: what to look at before pressing again. */
  unclear: string
  /** Says why it has not been made where no dialog does; else a toast tells it. */
  tell?(text: string): void
  /** The record, for screens that show on which one something is under way. */
  about?: unknown
  /** What the record is called, for whoever hears of it only on another screen. */
  name?: string
}

/** What is asked before, in a dialog. */
export interface AdminQuestion extends AdminChange {
  eyebrow?: string
  title: string
  text?: string
  action: string
  busyText?: string
  kind?: 'main' | 'danger'
  tone?: Tone
  /** To be ticked first. */
  tick?: string
  /** To be typed first, exactly. Enter after a number doesn't confirm yet: it is too short to have been meant. */
  typed?: { prompt: string; text: string; hint: string; id?: string; isNumber?: boolean }
  /** What the dialog's own content is still waiting for, in words; it is marked `data-missing` there. */
  lacks?(): string | false
  /** Takes the focus when the button that asked has gone with the change. */
  returnFocusId?: string
}

const withPlainSpaces = (text: string) => text.replace(/\s+/g, ' ')

/** A reload by itself would lose the reply, and with it whether the change has been made, also once its screen is left. */
const underWay = new Set<AdminChange>()
protectDraft(() => underWay.size > 0)

/** The record is gone, or somebody else has done it: asking once more gives the same answer. */
const isSettled = (failure: unknown) => [404, 409].includes(statusOf(failure))

/** The changes of one screen, one at a time. */
export function useAdminChanges(list?: { load(): unknown }) {
  const toast = useToast()
  const asked = shallowRef<AdminQuestion | null>(null)
  const running = shallowRef<AdminChange | null>(null)
  const error = ref('')
  /** The question can't be answered any more, only closed. */
  const isOver = ref(false)
  const isTicked = ref(false)
  const typed = ref('')
  let key = ''
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  function ask(question: AdminQuestion) {
    if (running.value || asked.value) return
    key = generateUuidV4()
    error.value = typed.value = ''
    isTicked.value = isOver.value = false
    asked.value = question
  }
  function close() {
    if (!running.value) asked.value = null
  }

  /** All that the dialog wants has been done. Browsers paste one plain space for any other, and for several. */
  const isAgreed = computed(() => {
    const wanted = asked.value
    if (!wanted || isOver.value || wanted.lacks?.() || (wanted.tick && !isTicked.value)) return false
    if (!wanted.typed) return true
    const { text, isNumber } = wanted.typed
    return withPlainSpaces(isNumber ? typed.value.trim() : typed.value) === withPlainSpaces(text)
  })

  /** Makes the change that the dialog asks about, or another one at once; whether it has succeeded. */
  async function make(change: AdminChange | null = asked.value): Promise<boolean> {
    const isAsked = change === asked.value
    if (!change || isLeft || running.value || (isAsked ? !isAgreed.value : asked.value)) return false
    running.value = change
    underWay.add(change)
    error.value = ''
    let isSent = false
    try {
      isSent = !change.holds || (await change.holds())
      if (isSent) await change.send(isAsked ? key : generateUuidV4())
      else {
        tell(change, change.outdated ?? t('outdated'), 'warning')
        void list?.load()
      }
      if (isAsked) asked.value = null
      return isSent
    } catch (failure) {
      if (isCancellationError(failure)) return false
      logger.warn('An administrator’s change has failed:', failure)
      // It may have gone through: whoever presses again has to look first.
      const unclear = isSent && isUnclear(failure)
      const text = unclear ? change.unclear : reasonOf(change, failure)
      if (isAsked && !isLeft) error.value = text
      else tell(change, text, 'error')
      if (!unclear && !isSettled(failure)) return false
      if (isAsked) isOver.value = !unclear
      isTicked.value = false
      typed.value = ''
      void list?.load()
      return false
    } finally {
      running.value = null
      underWay.delete(change)
    }
  }

  /** Whoever has left the screen hears it all the same. */
  function tell(change: AdminChange, message: string, type: 'error' | 'warning') {
    if (change.tell && !isLeft) change.tell(message)
    else toast.answer(type, message, change.name)
  }

  return {
    asked,
    /** What the running change is about. */
    about: computed(() => running.value?.about),
    busy: computed(() => Boolean(running.value)),
    error,
    isOver,
    isTicked,
    typed,
    isAgreed,
    ask,
    make,
    close,
  }
}
export type AdminChanges = ReturnType<typeof useAdminChanges>

function reasonOf({ failed, outdated }: AdminChange, failure: unknown): string {
  if (outdated && statusOf(failure) === 404) return outdated
  return typeof failed === 'string' ? adminFailureText(failure, failed) : failed(failure)
}
