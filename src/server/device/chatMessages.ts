/** A message of a chat, as the service sends it or as the device keeps it until the service has it. */
export interface ChatMessage {
  /** Messages that the service doesn't know yet have ids that begin with "temp-". */
  id?: string | number | null
  /** Given by the sender's device and sent back by the service. */
  client_msg_id?: string | null
  sender_id?: unknown
  senderId?: unknown
  user_id?: unknown
  userId?: unknown
  sender?: { id?: unknown } | null
  is_mine?: boolean
  createdAt?: string | number | Date | null
  created_at?: string | number | Date | null
  updated_at?: unknown
  updatedAt?: unknown
  edited_at?: unknown
  editedAt?: unknown
  is_edited?: boolean
  is_sending?: boolean
  is_uploading_media?: boolean
  is_queued?: boolean
  is_offline?: boolean
  is_failed?: boolean
  [more: string]: unknown
}

const textId = (id: unknown) => (id === null || id === undefined || id === '' ? null : String(id))

const isUnsent = (message: ChatMessage) =>
  Boolean(textId(message.id)?.startsWith('temp-')) ||
  [message.is_sending, message.is_uploading_media, message.is_queued, message.is_offline].some(Boolean)

/** A message that so far only this device has. */
export const isPendingLocalMessage = (message: ChatMessage | null | undefined): boolean =>
  Boolean(message && typeof message === 'object' && (isUnsent(message) || message.is_failed))

const senderOf = ({ sender_id, senderId, user_id, userId, sender }: ChatMessage) =>
  textId(sender_id ?? senderId ?? user_id ?? userId ?? sender?.id)

/** Whether it is the person's own message; undefined when the copy doesn't say. */
const isMine = (message: ChatMessage) => message.is_mine ?? (isUnsent(message) || undefined)

function haveCompatibleSenders(one: ChatMessage, other: ChatMessage): boolean {
  const senders = [senderOf(one), senderOf(other)]
  if (senders.every(Boolean) && senders[0] !== senders[1]) return false
  const mine = [isMine(one), isMine(other)]
  return mine.includes(undefined) || mine[0] === mine[1]
}

/** Two copies are one message by the service's id, or by the id that the sender's device gave it. */
export function isSameChatMessage(one: ChatMessage, other: ChatMessage): boolean {
  const id = textId(one.id)
  if (id && id === textId(other.id)) return true
  const clientId = textId(one.client_msg_id)
  return Boolean(clientId) && clientId === textId(other.client_msg_id) && haveCompatibleSenders(one, other)
}

const timeOf = (value: unknown) =>
  value === null || value === undefined ? NaN : new Date(value as string | number | Date).getTime()
const editTimeOf = ({ updated_at, updatedAt, edited_at, editedAt }: ChatMessage) =>
  timeOf(updated_at ?? updatedAt ?? edited_at ?? editedAt)

/** In the order in which they were written; a message whose time can't be read stays behind the one before it. */
export function sortMessagesByCreatedAt<Message extends ChatMessage>(messages: Message[]): Message[] {
  let before = -Infinity
  const timed = messages.map(message => {
    const time = timeOf(message.createdAt ?? message.created_at)
    before = Number.isNaN(time) ? before : time
    return { message, time: before }
  })
  return timed
    .sort((one, other) => (one.time < other.time ? -1 : Number(one.time > other.time)))
    .map(({ message }) => message)
}

/** Puts one record in the place of all copies of a message; a message that isn't there yet is added. */
function replaceCopies(
  messages: ChatMessage[],
  message: ChatMessage,
  join: (copies: ChatMessage[]) => ChatMessage,
) {
  const isCopy = (other: ChatMessage) => isSameChatMessage(other, message)
  const others = messages.filter(other => !isCopy(other))
  const first = messages.findIndex(isCopy)
  const place = first < 0 ? others.length : first
  return sortMessagesByCreatedAt([
    ...others.slice(0, place),
    join(messages.filter(isCopy)),
    ...others.slice(place),
  ])
}

const CONFIRMED = {
  is_sending: false,
  is_uploading_media: false,
  is_queued: false,
  is_offline: false,
  is_failed: false,
  is_cancelled: false,
  is_upload_cancelable: false,
  is_outbox_upload_cancelable: false,
  is_upload_cancel_requested: false,
  upload_progress: 100,
  _retry_payload: null,
}

/** A message that the service has: what marked it as being on its way falls away. Null without an id. */
export function confirmServerMessage(
  message: ChatMessage,
  overrides: Partial<ChatMessage> = {},
): ChatMessage | null {
  if (!message || typeof message !== 'object' || !textId(message.id)) return null
  const confirmed = { ...message, ...overrides }
  const created_at = confirmed.createdAt ?? confirmed.created_at
  return { ...confirmed, ...(created_at && { created_at }), ...CONFIRMED }
}

export function upsertChatMessage(
  messages: ChatMessage[],
  message: ChatMessage,
  overrides?: Partial<ChatMessage>,
): ChatMessage[] {
  const confirmed = confirmServerMessage(message, overrides)
  if (!confirmed) return messages
  return replaceCopies(messages, confirmed, copies => Object.assign({}, ...copies, confirmed))
}

/** The service's list holds for all that it could know; what is still being sent stays beside it. */
export function mergeServerAndPendingMessages(server: ChatMessage[], local: ChatMessage[]): ChatMessage[] {
  const merged = server.reduce<ChatMessage[]>((list, message) => upsertChatMessage(list, message), [])
  const unknown = local.filter(
    message => isPendingLocalMessage(message) && !merged.some(other => isSameChatMessage(other, message)),
  )
  return sortMessagesByCreatedAt([...merged, ...unknown.map(message => ({ ...message }))])
}

/** An edited message, alone or with its id and times beside it. */
export type ChatMessageEdit = ChatMessage & { messageId?: unknown; message?: ChatMessage | null }

/** The same list when there is nothing to change: the message isn't there, or has a later edit. */
export function applyMessageEdit(messages: ChatMessage[], edit: ChatMessageEdit): ChatMessage[] {
  const edited = edit?.message ?? edit
  const id = textId(edit?.messageId ?? edited?.id)
  const place = messages.findIndex(message => id && textId(message.id) === id)
  const present = messages[place]
  if (!present || typeof edited !== 'object') return messages

  const {
    chatId: _chat,
    messageId: _id,
    message: _message,
    ...fields
  } = { ...edited, ...marksOf(edit), ...marksOf(edited) }
  if (editTimeOf(fields) < editTimeOf(present)) return messages
  const changed = { ...present, ...fields, id: present.id }
  return messages.map(message => (message === present ? changed : message))
}

/** What a message says about its edits. */
const marksOf = (message: ChatMessage): ChatMessage =>
  Object.fromEntries(
    ['updated_at', 'updatedAt', 'edited_at', 'editedAt', 'is_edited']
      .map(mark => [mark, message[mark]])
      .filter(([, value]) => value !== undefined && value !== null),
  )

/** Something that happened on screen while a page of messages was being loaded. */
export type ReconciliationOperation =
  | { type: 'upsert'; message: ChatMessage }
  | ({ type: 'delete'; message?: ChatMessage | null; messageId?: unknown; clientMessageId?: unknown } & Pick<
      ChatMessage,
      'sender_id' | 'is_mine'
    >)
  | { type: 'clear' }

/** Replays what happened on screen over a loaded page. */
export const applyReconciliationOperations = (
  messages: ChatMessage[],
  operations: ReconciliationOperation[],
) =>
  operations.reduce<ChatMessage[]>(
    (list, operation) => {
      if (operation.type === 'clear') return []
      if (operation.type === 'delete') return list.filter(message => !isDeleted(message, operation))
      const { message } = operation
      return replaceCopies(list, message, copies => {
        const newest = copies.find(copy => editTimeOf(copy) > editTimeOf(message))
        return Object.assign(
          {},
          ...copies,
          message,
          newest && { content: newest.content, ...marksOf(newest) },
        )
      })
    },
    sortMessagesByCreatedAt(messages.map(message => ({ ...message }))),
  )

function isDeleted(message: ChatMessage, operation: ReconciliationOperation & { type: 'delete' }): boolean {
  const id = textId(operation.messageId)
  if (operation.message && isSameChatMessage(message, operation.message)) return true
  if (id) return textId(message.id) === id
  const clientId = textId(operation.clientMessageId)
  return (
    Boolean(clientId) &&
    textId(message.client_msg_id) === clientId &&
    haveCompatibleSenders(message, operation as ChatMessage)
  )
}
