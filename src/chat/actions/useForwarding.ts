import { watch } from 'vue'
import { createResendKey } from '@/lib/resendKey'
import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { refusalCode, statusOf } from '@/server/api/requestErrors'
import type { ChatMessage } from '@/server/device/chatMessages'
import { userFacingError } from '@/shell/errorTexts/userFacingError'
import { useSending } from '@/shell/loading/useSending'
import { extractChatId } from '@/shell/sharing/forwarding'
import type { ForwardTarget } from '@/shell/sharing/forwardTargets'
import forwardTexts from '@/shell/sharing/forwardTexts'
import { useForwardTargets } from '@/shell/sharing/useForwardTargets'
import { useToast } from '@/shell/toasts/useToast'
import type { Conversation } from '../conversation/conversation'

const t = defineTexts('forwarding', {
  done: ['Сообщение переслано', 'Message forwarded'],
  alreadyDone: ['Сообщение уже было переслано', 'This message has already been forwarded'],
  partialLoad: [
    'Часть чатов не загрузилась. Можно выбрать доступный чат или повторить.',
    'Some chats could not be loaded. Choose one from the list, or try again.',
  ],
  loadError: [
    'Не удалось загрузить доступные чаты. Проверьте соединение и повторите.',
    'Your chats could not be loaded. Check your connection and try again.',
  ],
  noChat: ['Сервер не вернул идентификатор личного чата', 'The chat could not be opened'],
  unconfirmed: [
    'Сервер не подтвердил пересылку',
    'The service did not confirm that the message was forwarded',
  ],
  failed: ['Не удалось переслать сообщение', 'The message could not be forwarded'],
  conflict: [
    'Параметры повторной пересылки изменились. Выберите чат ещё раз',
    'Something has changed since your last attempt. Choose the chat again',
  ],
  repeat: [
    '{reason}. Нажмите на тот же чат, чтобы безопасно повторить операцию',
    '{reason}. Press the same chat to try again; the message won’t be sent twice',
  ],
})

/** Sends a message on to a chat that the person chooses, once, however often the answer is lost. */
export function useForwarding(
  conversation: Pick<Conversation, 'kind' | 'id' | 'partner'>,
  message: () => ChatMessage | null,
  close: () => void,
) {
  const { kind: sourceKind, id: sourceChatId } = conversation
  const operation = createResendKey()
  const { found, targets, isLoading, loadError, load } = useForwardTargets(t, () => ({
    sourceKind,
    sourceChatId,
    sourceParticipantId: conversation.partner?.id,
  }))
  const { onItsWay: selected, error, send, end } = useSending(deliver, () => t('failed'), explain)

  watch(
    () => message()?.id,
    id => {
      end()
      operation.forget()
      found.value = null
      if (id) void load()
    },
    { immediate: true },
  )

  async function deliver(run: Run, target: ForwardTarget) {
    const { kind: targetKind, participantId } = target
    const messageId = String(message()!.id)
    const operationId = operation.of(`${targetKind}:${participantId ?? target.chatId}`)
    const targetChatId = target.chatId ?? (await createChat(target))
    const forwarding = { sourceKind, sourceChatId, messageId, targetKind, targetChatId, operationId }
    const { success, data } = accepted(await apiService.forwardMessageV1(forwarding))
    const { message: copy, created } = asRecord(data)
    if (success !== true || !copy) throw new Error(t('unconfirmed'))
    useToast().success(t(created === false ? 'alreadyDone' : 'done'), target.label)
    if (run.current) close()
  }

  /** With a friend; another attempt finds it in the list. */
  async function createChat({ key, participantId }: ForwardTarget) {
    const chatId = participantId && extractChatId(await apiService.createChat({ participantId }))
    if (!chatId) throw new Error(t('noChat'))
    const known = { chatId, existingChat: true, subtitle: forwardTexts('chat.direct') }
    const targets = found.value!.targets.map(one => (one.key === key ? { ...one, ...known } : one))
    found.value = { ...found.value!, targets }
    return chatId
  }

  function explain(failure: unknown, fallback: string) {
    if (refusalCode(failure) === 'FORWARD_OPERATION_CONFLICT') {
      operation.forget()
      return t('conflict')
    }
    const reason = userFacingError(failure, fallback)
    const status = statusOf(failure)
    return status && status < 500 ? reason : t('repeat', { reason: reason.replace(/\.$/, '') })
  }

  return { targets, isLoading, loadError, load, selected, error, send }
}
