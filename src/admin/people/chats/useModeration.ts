import { computed, reactive, toRefs, watch } from 'vue'
import { useRouter } from 'vue-router'
import * as v from 'valibot'
import { fetchIfExists } from '@/server/api/requestErrors'
import { useChosen } from '@/shell/loading/useChosen'
import { useToast } from '@/shell/toasts/useToast'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { asOnePage, useAdminList } from '../../frame/useAdminList'
import { pageFilter, useFilters } from '../../frame/useFilters'
import { truncateText } from '../../frame/inShort'
import t from './actionTexts'
import {
  parseAdminChatPage,
  parseAdminMessagePage,
  type AdminChat,
  type AdminChatMessage,
} from './chatReplies'
import chatTexts from './chatTexts'
import { chatTitle, moderationMessageLabel, senderName } from './chatWords'

const CHATS = 20
const MESSAGES = 50

const path = (kind: 'chats' | 'messages' | 'users', id: string) => `/admin/${kind}/${encodeURIComponent(id)}`

export const deleteButtonId = ({ id }: AdminChatMessage) => `admin-chat-message-delete-${id}`

/** The chats of requests, the one that is open, and what operators do in it. */
export function useModeration() {
  const toast = useToast()
  const { history } = useRouter().options
  const { page } = toRefs(useFilters(v.object({ page: pageFilter })).filters)
  const chats = useAdminList(
    async (page, signal) => {
      const reply = await adminRequest(`/admin/chats?limit=${CHATS}&page=${page}`, { signal })
      return parseAdminChatPage(reply, page, CHATS)
    },
    { page },
    () => chatTexts('errors.unknown'),
    failureTextByStatus,
  )

  const opened = useChosen('chat', id => (typeof id === 'string' && id.trim()) || null)
  const { chosen: openId, close } = opened
  /**
   * Other chats move it out of the page that it was opened from: it keeps its title, for every way back to it, too. One
   * from elsewhere has only its id.
   */
  const wayTo = (chat: AdminChat) => ({ ...opened.wayTo(chat), state: { title: chatTitle(chat) } })
  const chat = computed<{ id: string; title: string } | null>(before => {
    const id = openId.value
    if (!id) return null
    const listed = chats.find(id)
    if (listed) return { id, title: chatTitle(listed) }
    return before?.id === id ? before : { id, title: String(history.state.title ?? id) }
  })

  const messages = useAdminList(
    async (page, signal) => {
      const none = { ...asOnePage<AdminChatMessage>([]), size: MESSAGES }
      const { value: id } = openId
      if (!id) return none
      const query = `limit=${MESSAGES}&page=${page}`
      const reply = await fetchIfExists(() =>
        adminRequest(`${path('chats', id)}/messages?${query}`, { signal }),
      )
      if (reply) return parseAdminMessagePage(reply, page, MESSAGES)
      toast.info(chatTexts('messages.chatGone'))
      close()
      void chats.load()
      return none
    },
    { chosen: [openId] },
    () => chatTexts('errors.unknown'),
    failureTextByStatus,
  )
  // Nobody may read one chat under the name of another.
  watch(openId, () => (messages.shown.value = null), { flush: 'sync' })

  function load() {
    void chats.load()
    void messages.load()
  }
  const change = useAdminChanges({ load })
  /** What has been done since the screen was opened. */
  const done = reactive({ deletedMessages: 0, blocked: new Set<string>() })

  function ask(
    kind: 'message' | 'user' | 'chat' | 'clear',
    request: Parameters<typeof adminRequest>,
    apply: () => void,
    about: Record<string, string> = {},
    /** Operators go on from this message when the button that they have pressed is gone. */
    next?: AdminChatMessage,
  ) {
    const title = truncateText(chat.value!.title)
    change.ask({
      name: about.name ?? title,
      eyebrow: t(`${kind}.eyebrow`),
      title: t(`${kind}.title`),
      text: t(`${kind}.description`, { chat: title, ...about }),
      action: t(`${kind}.confirm`),
      busyText: t(`${kind}.pending`),
      kind: 'danger',
      returnFocusId: next ? deleteButtonId(next) : 'admin-chat-messages',
      failed: failure => failureTextByStatus(failure, t(`${kind}.failed`)),
      unclear: t(kind === 'user' ? 'unclearBlock' : 'unclear'),
      async send() {
        await adminRequest(...request)
        apply()
        toast.answer('success', t(`${kind}.success`))
      },
    })
  }

  return {
    chats,
    chat,
    wayTo,
    close,
    messages,
    load,
    change,
    done,

    deleteMessage(message: AdminChatMessage) {
      const deleted = () => {
        done.deletedMessages++
        messages.put(message.id, null)
        void chats.load()
      }
      const about = { message: moderationMessageLabel(message) }
      const rows = messages.shown.value?.rows ?? []
      const at = rows.indexOf(message)
      const next = rows[at + 1] ?? rows[at - 1]
      ask('message', [path('messages', message.id), { method: 'DELETE' }], deleted, about, next)
    },

    block(message: AdminChatMessage) {
      const { sender_id } = message
      if (!sender_id) return
      const body = { is_active: false }
      const blocked = () => void done.blocked.add(sender_id)
      const about = { name: senderName(message) }
      ask('user', [`${path('users', sender_id)}/status`, { method: 'PUT', body }], blocked, about, message)
    },

    clear() {
      const { id } = chat.value!
      ask('clear', [`${path('chats', id)}/clear`, { method: 'POST' }], () => {
        if (openId.value === id) messages.shown.value = { ...asOnePage<AdminChatMessage>([]), size: MESSAGES }
        load()
      })
    },

    deleteChat() {
      const { id } = chat.value!
      ask('chat', [path('chats', id), { method: 'DELETE' }], () => {
        if (openId.value === id) close()
        chats.put(id, null)
      })
    },
  }
}
export type ModerationState = ReturnType<typeof useModeration>
