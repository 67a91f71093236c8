/** The media that the service has taken for a message. */
export interface UploadedMedia {
  image_url?: string | null
  thumbnail_url?: string | null
  video_url?: string | null
  video_thumbnail?: string | null
  video_duration?: number | null
  document_url?: string | null
  document_name?: string | null
  document_size?: number | null
  document_mimetype?: string | null
  voice_url?: string | null
  voice_duration?: number | null
}

export type MessageType = 'text' | 'image' | 'video' | 'voice' | 'document' | 'location' | 'system'

export interface MessageReaction {
  emoji: string
  count: number
  /** The ids of those who chose it. */
  users: string[]
}

/** A message of a chat, as the service sends it or as the device keeps it until the service has it. */
export interface ChatMessage extends UploadedMedia {
  /** Messages that the service doesn't know yet have ids that begin with "temp-". */
  id?: string | number | null
  /** Given by the sender's device and sent back by the service. */
  client_msg_id?: string | null
  sender_id?: unknown
  senderId?: unknown
  user_id?: unknown
  userId?: unknown
  sender?: {
    id?: unknown
    full_name?: string | null
    avatar_url?: string | null
    premium_status?: string | null
    rating?: string | number | null
  } | null
  is_mine?: boolean
  content?: unknown
  message_type?: MessageType
  createdAt?: string | number | Date | null
  created_at?: string | number | Date | null
  updated_at?: unknown
  updatedAt?: unknown
  edited_at?: unknown
  editedAt?: unknown
  is_edited?: boolean
  /** How far it has got; an unsent one has the state of its place in the outbox. */
  status?: 'sent' | 'delivered' | 'read' | 'sending' | 'pending' | 'retry' | 'failed'
  is_read?: boolean
  read_at?: string | null
  latitude?: number | string | null
  longitude?: number | string | null
  accuracy?: number | null
  reply_to_id?: string | null
  reply_to?: QuotedMessage | null
  forwardedFrom?: unknown
  reactions?: MessageReaction[] | null
  /** Of calls that stand among the messages, and others of the system. */
  metadata?: Record<string, unknown> | null

  /* Known only to this device, until the service has the message */
  is_sending?: boolean
  is_uploading_media?: boolean
  is_queued?: boolean
  is_offline?: boolean
  is_failed?: boolean
  /** 0 to 100. */
  upload_progress?: number
  [more: string]: unknown
}

/** What an answer quotes: as much of that message as the answer brings. */
export interface QuotedMessage extends ChatMessage {
  sender_name?: string | null
  is_deleted?: boolean
}

/** Missing and empty ids name nothing. */
const textId = (id: unknown) => (id === null || id === undefined || id === '' ? undefined : String(id))

const hasTemporaryId = ({ id }: ChatMessage) => Boolean(textId(id)?.startsWith('temp-'))

const isUnsent = (message: ChatMessage) =>
  hasTemporaryId(message) ||
  [message.is_sending, message.is_uploading_media, message.is_queued, message.is_offline].some(Boolean)

/** A message that so far only this device has. */
export const isPendingLocalMessage = (message: ChatMessage): boolean =>
  isUnsent(message) || Boolean(message.is_failed)

/** Whose message it is, whichever name the copy gives it. */
export const senderOf = ({ sender_id, senderId, user_id, userId, sender }: ChatMessage) =>
  [sender_id, senderId, user_id, userId, sender?.id].map(textId).find(Boolean)

/** Whether it is the person's own message; undefined when the copy doesn't say. */
const isMine = (message: ChatMessage) =>
  typeof message.is_mine === 'boolean' ? message.is_mine : isUnsent(message) || undefined

const agree = (one: unknown, other: unknown) => one !== undefined && one === other
const contradict = (one: unknown, other: unknown) => one !== undefined && other !== undefined && one !== other

/** Two copies are one message by the service's id, or by the id that the sender's device gave it. */
export const isSameChatMessage = (one: ChatMessage, other: ChatMessage): boolean =>
  agree(textId(one.id), textId(other.id)) ||
  (agree(textId(one.client_msg_id), textId(other.client_msg_id)) &&
    !contradict(senderOf(one), senderOf(other)) &&
    !contradict(isMine(one), isMine(other)))

/** Milliseconds; NaN when the time is missing or can't be read. */
const timeOf = (time: unknown) => new Date((time || NaN) as string).getTime()
const createdAtOf = ({ createdAt, created_at }: ChatMessage) => createdAt || created_at
const editTimeOf = ({ updated_at, updatedAt, edited_at, editedAt }: ChatMessage) =>
  timeOf(updated_at || updatedAt || edited_at || editedAt)

/** In the order in which they were written; a message whose time can't be read stays behind the one before it. */
export function sortMessagesByCreatedAt(messages: ChatMessage[]): ChatMessage[] {
  let time = 0
  return messages
    .map(message => ({ message, time: (time = timeOf(createdAtOf(message)) || time) }))
    .sort((one, other) => one.time - other.time)
    .map(({ message }) => message)
}

const EDIT_MARKS = ['updated_at', 'updatedAt', 'edited_at', 'editedAt', 'is_edited']

/** Lays a copy over what is known of the message. A copy that was long on its way undoes no later edit. */
function layOver(known: ChatMessage, copy: ChatMessage, changedAt = editTimeOf(copy)): ChatMessage {
  const edit = Object.fromEntries(['content', ...EDIT_MARKS].map(field => [field, known[field]]))
  return { ...known, ...copy, ...(editTimeOf(known) > changedAt && edit) }
}

/** Joins all copies of a message, and the message itself, in the place of the first; a new message comes last. */
function putMessage(messages: ChatMessage[], message: ChatMessage, combine = layOver): ChatMessage[] {
  const isCopy = (other: ChatMessage) => isSameChatMessage(other, message)
  const first = messages.findIndex(isCopy)
  if (first < 0) return [...messages, { ...message }]
  const combined = combine(Object.assign({}, ...messages.filter(isCopy)), message)
  return messages.flatMap((other, place) => (place === first ? [combined] : isCopy(other) ? [] : [other]))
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
export function confirmServerMessage(message: ChatMessage, overrides?: ChatMessage): ChatMessage | null {
  if (!textId(message.id)) return null
  const confirmed = { ...message, ...overrides }
  const time = createdAtOf(confirmed)
  // Under both names, or the sender's own clock would go on ruling under the other one.
  return { ...confirmed, ...(time && { createdAt: time, created_at: time }), ...CONFIRMED }
}

/** The same list when the message has no id. */
export function upsertChatMessage(
  messages: ChatMessage[],
  message: ChatMessage,
  overrides?: ChatMessage,
): ChatMessage[] {
  const confirmed = confirmServerMessage(message, overrides)
  return confirmed ? sortMessagesByCreatedAt(putMessage(messages, confirmed)) : messages
}

/**
 * The service's list holds for all that it could know; what is still being sent stays beside it. A list that the
 * device has kept may stand in for the service's, with unsent messages in it.
 */
export function mergeServerAndPendingMessages(server: ChatMessage[], local: ChatMessage[]): ChatMessage[] {
  const merged = server
    .filter(message => !hasTemporaryId(message))
    .map(message => confirmServerMessage(message))
    .filter(message => message !== null)
    .reduce<ChatMessage[]>((list, message) => putMessage(list, message), [])
  for (const message of [...local, ...server].filter(isPendingLocalMessage)) {
    if (!merged.some(other => isSameChatMessage(other, message))) merged.push({ ...message })
  }
  return sortMessagesByCreatedAt(merged)
}

/** An edited message, alone or with its id and times beside it. */
export type ChatMessageEdit = ChatMessage & { messageId?: unknown; message?: ChatMessage | null }

/** The same list when there is nothing to change: the message isn't there, or has a later edit. */
export function applyMessageEdit(messages: ChatMessage[], edit: ChatMessageEdit): ChatMessage[] {
  const edited: ChatMessageEdit = edit.message ?? edit
  const id = textId(edit.messageId) ?? textId(edited.id)
  const present = messages.find(message => agree(textId(message.id), id))
  if (!present) return messages

  const { chatId: _chat, messageId: _id, message: _message, ...rest } = edited
  const fields: ChatMessage = rest
  for (const mark of EDIT_MARKS) if (edit[mark]) fields[mark] ??= edit[mark]
  if (editTimeOf(fields) < editTimeOf(present)) return messages
  return messages.map(message => (message === present ? { ...present, ...fields, id: present.id } : message))
}

/** A message that was never edited has said the same since it was written. */
const changedAt = (message: ChatMessage) => editTimeOf(message) || timeOf(createdAtOf(message))

/** Lays a message on screen over a list that was loaded meanwhile, which may know it better. */
export const replayMessage = (loaded: ChatMessage[], message: ChatMessage): ChatMessage[] =>
  putMessage(loaded, message, (known, shown) =>
    isPendingLocalMessage(shown) && !isPendingLocalMessage(known)
      ? { ...shown, ...known, ...CONFIRMED }
      : layOver(known, shown, changedAt(shown)),
  )
