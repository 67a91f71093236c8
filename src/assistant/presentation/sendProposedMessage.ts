import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { uuid } from '@/lib/defineContract'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { pause } from '@/lib/pause'
import { defineTexts } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { extractChatId } from '@/shell/sharing/forwarding'
import { leaveShareDraft } from '@/shell/sharing/shareDraft'
import { showToastWhile } from '@/shell/toasts/showToastWhile'
import { useToast } from '@/shell/toasts/useToast'
import type { AssistantAction } from '../delivery/actionProposals'
import { computeAssistantSessionDigest } from '../delivery/deliverySession'

const t = defineTexts('profile.assistant', {
  messageSending: ['Отправляем сообщение…', 'Sending the message…'],
  messageSentTitle: ['Сообщение отправлено', 'Message sent'],
  messageSentBody: ['Получатель: {name}.', 'To {name}.'],
  messageFailedTitle: ['Сообщение не отправлено', 'Message not sent'],
  messageFailedBody: [
    'Не удалось отправить сообщение для {name}. Проверьте связь и напишите в чате.',
    'The message to {name} could not be sent. Check your connection and send it from the chat.',
  ],
})

const AGAIN_AFTER_MS = 1500

type Message = Extract<AssistantAction, { kind: 'message' }>['what']

/** Sends what the person has read and agreed to. What can't be sent waits in the chat. */
export async function sendProposedMessage(ownerUserId: string, { userId, name, chatId, text }: Message) {
  const { isCurrent } = await computeAssistantSessionDigest(ownerUserId)
  const toast = useToast()
  let chat = chatId
  async function deliver() {
    chat ??= extractChatId(await apiService.createChat({ participantId: userId }))
    if (!v.is(uuid, chat)) throw codedError('CHAT_UNAVAILABLE', 'Direct chat is unavailable')
    await sendTwice(chat, text, isCurrent)
  }
  try {
    await showToastWhile(t('messageSending'), deliver())
    toast.success(t('messageSentBody', { name }), t('messageSentTitle'))
  } catch {
    if (!isCurrent()) return
    // A dead spot lasts longer than the way to a chat that somebody has chosen.
    const waiting = { text, at: Infinity, isSessionCurrent: isCurrent }
    if (chat) leaveShareDraft({ kind: 'direct', chatId: chat, ...waiting })
    // On a bad line it takes a while, and somebody in need has put the phone away by then.
    const message = t('messageFailedBody', { name })
    toast.addToast({ type: 'error', title: t('messageFailedTitle'), message, duration: 0, isAnswer: true })
  }
}

/** The service knows a repeated message by its id, and delivers it once. */
async function sendTwice(chatId: string, text: string, isCurrent: () => boolean) {
  const clientMsgId = generateUuidV4()
  const send = async () => accepted(await apiService.sendChatMessage(chatId, text, { clientMsgId }))
  try {
    await send()
  } catch (failure) {
    await pause(AGAIN_AFTER_MS)
    if (!isCurrent()) throw failure
    await send()
  }
}
