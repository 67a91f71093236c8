import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { person } from '../../accounts/people'
import { premiumStatus } from '../../profile/premium'
import { find, notFound } from '../../refusal'
import type { State, User } from '../../state'
import { uploadOf } from '../../uploads'
import { enterChat, kinds, type Chat, type ChatKind, type ChatOf } from '../chat'

const text = v.nullish(v.string(), null)
const number = v.nullish(v.number(), null)

/** The media of a message, as people send them and as they are told. */
export const Media = v.object({
  image_url: text,
  thumbnail_url: text,
  video_url: text,
  video_thumbnail: text,
  video_duration: number,
  voice_url: text,
  voice_duration: number,
  document_url: text,
  document_name: text,
  document_size: number,
  document_mimetype: text,
})
type Media = v.InferOutput<typeof Media>

const noMedia = v.parse(Media, {})

const files = [
  'image_url',
  'thumbnail_url',
  'video_url',
  'video_thumbnail',
  'voice_url',
  'document_url',
] as const

/** Where the files of a message lie. */
const filesOf = (media: Media) => files.map(name => media[name]).filter(address => address !== null)

type MessageType = 'text' | 'image' | 'video' | 'voice' | 'document' | 'location' | 'system'

export interface Reaction {
  emoji: string
  count: number
  /** User ids. */
  users: string[]
}

export interface Message extends Media {
  id: string
  kind: ChatKind
  chat_id: string
  /** What the client called it: a repeated message is known by it. */
  client_msg_id: string | null
  sender_id: string
  content: string
  message_type: MessageType
  created_at: string
  updated_at: string
  edited_at: string | null
  /** Between two people; in groups the marks of the members tell what has been read. */
  status: 'sent' | 'delivered' | 'read'
  read_at: string | null
  /** Only a message about a place has one: elsewhere null would read as zero. */
  place?: { latitude: number; longitude: number; accuracy?: number }
  reply_to_id: string | null
  forwardedFrom: { kind: ChatKind; author: { id: string; fullName: string } } | null
  reactions: Reaction[]
  metadata: object | null
  /** Stays known: a late repetition must not bring it back, and the pages before it go on from its place. */
  is_deleted: boolean
}

/** What somebody writes: text, media or a place. */
export type Draft = Partial<
  Omit<Message, 'id' | 'kind' | 'chat_id' | 'sender_id' | 'updated_at' | 'is_deleted'>
>

/** A message as it begins. */
export function newMessage(chat: Chat, senderId: string, draft: Draft): Message {
  const created_at = draft.created_at ?? new Date().toISOString()
  return {
    id: randomUUID(),
    kind: chat.kind,
    chat_id: chat.id,
    client_msg_id: null,
    sender_id: senderId,
    content: '',
    message_type: typeOf(draft),
    created_at,
    updated_at: draft.edited_at ?? created_at,
    edited_at: null,
    status: 'sent',
    read_at: null,
    ...noMedia,
    reply_to_id: null,
    forwardedFrom: null,
    reactions: [],
    metadata: null,
    is_deleted: false,
    ...draft,
  }
}

function typeOf({ voice_url, video_url, image_url, document_url, place }: Draft): MessageType {
  if (place) return 'location'
  if (voice_url) return 'voice'
  if (video_url) return 'video'
  if (image_url) return 'image'
  return document_url ? 'document' : 'text'
}

/** Whether a message that still stands has this file. Those that are sent on share it. */
export const isFileUsed = (state: State, address: string) =>
  [...state.messages.values()].some(message => !message.is_deleted && filesOf(message).includes(address))

/** Takes messages away with their files. */
export function dropMessages(state: State, messages: Message[]) {
  for (const message of messages) message.is_deleted = true
  for (const address of messages.flatMap(filesOf)) {
    if (!isFileUsed(state, address)) state.uploads.delete(uploadOf(address))
  }
}

/** The place of a message in its chat; a time alone stands before all messages of that moment. */
export const placeInTime = ({ created_at, id }: Message) => `${created_at}_${id}`

/** The messages of a chat, the oldest first. */
export function historyOf(state: State, chat: Chat): Message[] {
  const messages = [...state.messages.values()].filter(
    message => message.chat_id === chat.id && !message.is_deleted,
  )
  return messages.sort((a, b) => (placeInTime(a) < placeInTime(b) ? -1 : 1))
}

/** A message that still stands in a chat of this kind, for one of its members, or the refusal. */
export function locateMessage<Kind extends ChatKind>(
  state: State,
  kind: Kind,
  id: string | undefined,
  user: User,
): { chat: ChatOf<Kind>; message: Message } {
  const message = find(state.messages, id)
  const chat = enterChat(state, kind, message.chat_id, user)
  return { chat, message: findMessage(state, chat, id) }
}

/** A message that still stands in this chat, or the refusal. */
export function findMessage(state: State, chat: Chat, id: string | undefined): Message {
  const message = find(state.messages, id)
  if (message.chat_id !== chat.id || message.is_deleted) throw notFound()
  return message
}

/** How many messages of others somebody hasn't read. */
export function unreadBy(state: State, chat: Chat, userId: string): number {
  const mark = state.groupReads.get(readKey(chat, userId))?.read_at ?? ''
  const isUnread = ({ status, created_at }: Message) =>
    chat.kind === 'direct' ? status !== 'read' : created_at > mark
  return historyOf(state, chat).filter(
    message => message.sender_id !== userId && message.message_type !== 'system' && isUnread(message),
  ).length
}

/** Under which the reading mark of a member is kept. */
export const readKey = (chat: Chat, userId: string) => `${chat.id} ${userId}`

/** A message as both sides are told it. */
export function messageRecord(state: State, message: Message) {
  const { kind, chat_id, place, is_deleted: _, ...fields } = message
  const sender = find(state.users, message.sender_id)
  const is_read = isRead(state, message)
  return {
    ...fields,
    [kinds[kind].idOfRecord]: chat_id,
    ...place,
    status: is_read ? 'read' : message.status,
    is_read,
    is_edited: message.edited_at !== null,
    sender: { ...person(sender), premium_status: premiumStatus(sender) },
    reply_to: quote(state, message.reply_to_id),
  }
}

function isRead(state: State, { kind, chat_id, status, sender_id, created_at }: Message) {
  if (kind === 'direct') return status === 'read'
  return [...state.groupReads.values()].some(
    mark => mark.chat_id === chat_id && mark.user_id !== sender_id && mark.read_at >= created_at,
  )
}

function quote(state: State, id: string | null) {
  const quoted = state.messages.get(id ?? '')
  if (!quoted || quoted.is_deleted) return null
  const { content, message_type, image_url, video_url, voice_url, document_url } = quoted
  const sender_name = find(state.users, quoted.sender_id).full_name
  return { id, content, sender_name, message_type, image_url, video_url, voice_url, document_url }
}

export const messageRecords = (state: State, messages: Message[]) =>
  messages.map(message => messageRecord(state, message))
