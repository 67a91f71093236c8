import { computed, watch } from 'vue'
import { isNavigationFailure, NavigationFailureType, useRouter } from 'vue-router'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { asFailure, isText } from '../errorTexts/failure'
import { userFacingError } from '../errorTexts/userFacingError'
import { useSending } from '../loading/useSending'
import { chatRouteFromNotification } from '../notices/chatNotifications'
import { useToast } from '../toasts/useToast'
import { extractChatId } from './forwarding'
import type { ForwardTarget, ForwardTargetKind } from './forwardTargets'
import { leaveShareDraft } from './shareDraft'
import type { SharedText } from './sharedText'
import t from './shareTexts'
import { useForwardTargets } from './useForwardTargets'

/**
 * Lets the person choose a chat for a shared text, and opens it with the text in its message field.
 * `settle` is told when a text has found its chat or was given up.
 */
export function useSharePicker(shared: () => SharedText | null, settle: (text: SharedText) => void) {
  const auth = useAuthStore()
  const router = useRouter()
  const { found, targets, isLoading, loadError, load } = useForwardTargets(t)
  const {
    onItsWay: selected,
    error: actionError,
    send,
  } = useSending(
    deliver,
    () => t('openError'),
    (error, fallback) => {
      const { error: reason } = asRecord(asFailure(error).response?.data)
      return isText(reason) ? reason : userFacingError(error, fallback)
    },
  )

  /** What the person chooses a chat for. Another text that arrives during a delivery waits for its end. */
  const offered = computed(() => (auth.isAuthenticated ? (selected.value?.text ?? shared()) : null))
  watch(
    offered,
    text => {
      if (!text) return
      found.value = null
      actionError.value = ''
      void load()
    },
    { immediate: true },
  )

  async function select(target: ForwardTarget) {
    const text = offered.value
    if (text) await send({ target, text })
  }

  async function deliver(run: Run, { target, text }: { target: ForwardTarget; text: SharedText }) {
    const session = auth.captureAuthSession().generation
    const isSessionCurrent = () => session === auth.captureAuthSession().generation
    const chatId = target.chatId ?? (await createChat(target))
    if (!run.current) return
    if (!chatId) throw new Error(t('openError'))
    leaveShareDraft({ kind: target.kind, chatId, text: text.text, at: Date.now(), isSessionCurrent })
    settle(text)
    void open(target.kind, chatId)
  }

  const createChat = async ({ participantId }: ForwardTarget) =>
    participantId && extractChatId(await apiService.createChat({ participantId }))

  async function open(kind: ForwardTargetKind, chatId: string) {
    try {
      const failure = await router.push(chatRouteFromNotification({ chat_type: kind, chat_id: chatId }))
      // A chat that is on screen already has taken the text, and another way taken meanwhile is the person's own.
      if (isNavigationFailure(failure, NavigationFailureType.aborted)) throw failure
    } catch {
      useToast().error(t('openError'))
    }
  }

  return { offered, targets, isLoading, loadError, actionError, selected, load, select }
}
