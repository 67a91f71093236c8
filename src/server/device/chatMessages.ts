import { isRecord } from '@/lib/unknown'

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

type MessageType = 'text' | 'image' | 'video' | 'voice' | 'document' | 'location' | 'system'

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
  location_accuracy?: number | null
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
  /** Why the service doesn't take its file, in words for people. */
  _outbox_last_error?: string | null
  /** 0 to 100. */
  upload_progress?: number
  [more: string]: unknown
}

/** What an answer quotes: as much of that message as the answer brings. */
export interface QuotedMessage extends ChatMessage {
  sender_name?: string | null
  is_deleted?: boolean
}

/** Given by this device, until the service has the message. */
export const isTemporaryId = (id: unknown) => typeof id === 'string' && id.startsWith('temp-')

/** A message that so far only this device has. */
export const isPendingLocalMessage = (message: ChatMessage): boolean =>
  isTemporaryId(message.id) ||
  Boolean(
    message.is_sending ||
    message.is_uploading_media ||
    message.is_queued ||
    message.is_offline ||
    message.is_failed,
  )

/** Whose message it is, whichever name the copy gives it. */
export function senderIdOf({
  sender_id,
  senderId,
  user_id,
  userId,
  sender,
}: ChatMessage): string | undefined {
  const id = sender_id || senderId || user_id || userId || sender?.id
  return id ? String(id) : undefined
}

/** Whether the person still has to read it, in a chat of two: exactly what a receipt can mark. */
export function isUnreadBy(me: string, message: ChatMessage): boolean {
  const sender = senderIdOf(message)
  const isNews = sender !== undefined && sender !== me && !isPendingLocalMessage(message)
  return isNews && !message.is_read && message.status !== 'read'
}

/** Milliseconds; NaN when the time is missing or can't be read. */
export const parseTime = (time: unknown) => new Date((time || NaN) as string).getTime()
/** When it was written, whichever name the copy gives that. */
export const writtenAt = ({ createdAt, created_at }: ChatMessage) => parseTime(createdAt || created_at)
const editTimeOf = ({ updated_at, updatedAt, edited_at, editedAt }: ChatMessage) =>
  parseTime(updated_at || updatedAt || edited_at || editedAt)
/** A message that was never edited has said the same since it was written. */
export const changeTimeOf = (message: ChatMessage) => editTimeOf(message) || writtenAt(message)

const EDIT_MARKS = ['updated_at', 'updatedAt', 'edited_at', 'editedAt', 'is_edited']

/** What marked a message as being on its way. */
const ARRIVED: ChatMessage = {
  status: 'sent',
  is_sending: false,
  is_uploading_media: false,
  is_queued: false,
  is_offline: false,
  is_failed: false,
  upload_progress: 100,
}
const WAY: ChatMessage['status'][] = ['sent', 'delivered', 'read']

/** Lays a copy over what is known of a message. One that was long on its way takes nothing back. */
export function joinCopies(known: ChatMessage, copy: ChatMessage): ChatMessage {
  if (isPendingLocalMessage(copy)) return isPendingLocalMessage(known) ? { ...known, ...copy } : known

  const joined: ChatMessage = { ...known, ...(isPendingLocalMessage(known) && ARRIVED), ...copy }
  if (editTimeOf(known) > changeTimeOf(copy))
    for (const field of ['content', ...EDIT_MARKS]) joined[field] = known[field]
  if (WAY.indexOf(known.status) > WAY.indexOf(copy.status)) joined.status = known.status
  joined.is_read = known.is_read || copy.is_read
  joined.read_at = known.read_at || copy.read_at
  joined.reply_to = copy.reply_to || known.reply_to
  joined.client_msg_id = copy.client_msg_id || known.client_msg_id
  return joined
}

/** An edited message, alone or with its id and times beside it. */
export type ChatMessageEdit = ChatMessage & { messageId?: unknown; message?: ChatMessage | null }

export const editedIdOf = ({ messageId, message, id }: ChatMessageEdit) => messageId ?? message?.id ?? id

/** The same message when it has a later edit. Where the edited one would stand, there may be words for people. */
export function applyMessageEdit(known: ChatMessage, edit: ChatMessageEdit): ChatMessage {
  const edited: ChatMessage = isRecord(edit.message) ? edit.message : edit
  const { chatId: _chat, messageId: _id, message: _message, ...fields } = edited
  for (const field of ['content', ...EDIT_MARKS]) if (edit[field]) fields[field] ??= edit[field]
  return editTimeOf(fields) < editTimeOf(known)
    ? known
    : joinCopies(known, { is_edited: true, ...fields, id: known.id })
}
