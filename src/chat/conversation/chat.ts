import { inject, provide, type InjectionKey, type Ref, type ShallowRef } from 'vue'
import type { ChatMessage, ChatMessageEdit } from '@/server/device/chatMessages'
import type { QueuedAttachment } from '@/server/device/offlineQueue'
import type { VideoProgress } from '../video/prepareVideo'
import type { Conversation } from './conversation'

/** What one part does with the events of the live room: by their names, without the word for the kind of chat. */
export type RoomHandlers = Record<string, (event: Record<string, unknown>) => void>

/** The parts of an open conversation. They use each other, and whatever stands in its view uses them. */
export interface Chat {
  conversation: Conversation
  messages: ChatMessages
  sending: ChatOutbox
  history: HistoryLoader
  reading: ChatReading
  composer: ChatComposer
  place: LocationSender
  view: View
  actions: ChatMessageActions
  pinned: PinnedMessage
  viewer: { open(photo: ViewerPhoto): void }
}

/** The list of messages. Nobody else writes it, and no message in it is ever changed: a newer copy takes its place. */
export interface ChatMessages {
  /** The oldest first. */
  list: Readonly<Ref<readonly ChatMessage[]>>
  /** How many messages the chat has, listed or not; null where the service hasn't told. */
  total: Readonly<Ref<number | null>>
  /** By the service's id, the temporary one or `client_msg_id`. */
  find(id: unknown): ChatMessage | undefined
  /** Whether it was deleted while the chat was open here. */
  isDeleted(id: unknown): boolean
  /** Adds a message, or puts a newer copy in its place. */
  put(message: ChatMessage): void
  edit(edit: ChatMessageEdit): void
  /** Marks: read, reactions, state of sending. */
  change(id: unknown, fields: Partial<ChatMessage>): void
  remove(id: unknown): void
  clear(): void
  /** Begins to load messages, for `history` alone. */
  load(): OngoingMessageLoad
}

/** Messages on their way from the service or the device. What happens meanwhile is laid over them. */
export interface OngoingMessageLoad {
  /**
   * Replaces the list with these messages and the unsent ones. `keepsOlder` also keeps what stands before the first of
   * them; `total` counts the whole chat.
   */
  show(loaded: ChatMessage[], options?: { keepsOlder?: boolean; total?: number | null }): void
  /** Adds the messages to the list, each in its place in time. */
  add(loaded: ChatMessage[]): void
  end(): void
}

export interface ChatOutbox {
  send(message: WrittenMessage): void
  retry(message: ChatMessage): void
  /**
   * Gives up an unsent message. When that is decided, a message that had already arrived stands in the list with the
   * service's id.
   */
  cancel(message: ChatMessage): Promise<void>
  /** Gives up whatever this chat still has to send: nobody can write in it any more. */
  cancelAll(): Promise<void>
}

export interface HistoryLoader {
  /** The state of the newest page. What the device has kept may be in the list long before. */
  state: Ref<'loading' | 'ready' | 'error'>
  errorText: Ref<string>
  /** The service refuses the history: only the person asks for it again. */
  isRefused: Readonly<Ref<boolean>>
  /** The service can't be reached, for this or for anything else. */
  isCutOff: Ref<boolean>
  hasOlder: Ref<boolean>
  isLoadingOlder: Ref<boolean>
  /** Older messages are asked for again when the person wants it, or the newest page has come. */
  hasFailedOlder: Ref<boolean>
  /** Lists the messages that the device keeps. */
  open(): Promise<void>
  /** Whether the newest page has come. In silence, when nobody has asked for it. */
  reload(options?: { inSilence?: boolean }): Promise<boolean>
  loadOlder(): Promise<void>
  /** Whether the message is in the list now. */
  loadAround(id: string): Promise<boolean>
  /** The pages lead back to where it stood, and it isn't there. One from long ago may just not be loaded. */
  isDeleted(message: ChatMessage): boolean
  /** What was written during an outage, as the live room tells it. */
  addMissed(messages: ChatMessage[]): void
}

export interface ChatReading {
  isUnread(message: ChatMessage): boolean
  /** The rows that are in sight. */
  saw(ids: string[]): void
  /** The ids of the others who are writing. */
  typists: Ref<string[]>
  /** Typing, reading and delivery; `useLiveRoom` asks for it once, and calls it with events of this chat alone. */
  hears: RoomHandlers
}

export interface WrittenMessage {
  text: string
  replyTo: ChatMessage | null
  attachment: QueuedAttachment | null
}

export type SentWords = Omit<WrittenMessage, 'attachment'>

/** What the composer holds. */
export interface MessageDraft extends WrittenMessage {
  /** Sent already, each with a medium that is ready in a moment. */
  waiting: readonly SentWords[]
}

export interface ChatComposer {
  draft: MessageDraft
  /** How far another medium is that will take the place of the chosen one. */
  progress: ShallowRef<VideoProgress | null>
  /** What goes with a message that is sent now: never a medium that is being replaced. */
  medium: Readonly<Ref<QueuedAttachment | null>>
  /** Puts a text into the field, in place of what was there. */
  fill(text: string): void
  focus(): void
  /** Sends the draft, or another text with whatever else the draft holds, and leaves the composer empty. */
  send(text?: string): void
  /** Sends a medium by itself, as an answer to the chosen message; what is being written stays. */
  sendAtOnce(attachment: QueuedAttachment): void
  /** The message field, while it is there. */
  field: Ref<HTMLTextAreaElement | null>
  typing: { typed(): void; stop(): void }
}

/** Sends where this device is, once at a time. */
export interface LocationSender {
  step: Readonly<Ref<'searching' | 'sending' | null>>
  share(): Promise<void>
  /** Only while the place is searched for: nobody can tell whether a message on its way has arrived. */
  stop(): void
}

export interface View {
  /** What comes is in sight at once. */
  isAtEnd: Ref<boolean>
  scrollToLatest(): void
  /** Brings a message into sight, loads it first if it must, and lights it up. */
  reveal(id: string): Promise<void>
  /** The list lends itself to the view while it is there. */
  attach(list: Pick<View, 'scrollToLatest' | 'reveal'> | null): void
}

/** What people do with a message. Whatever needs the service's id of it leaves an unsent message alone. */
export interface ChatMessageActions {
  /** What lies over the conversation for a message. */
  opened: ShallowRef<OpenedAction | null>
  /** At a point of the window, or at the message. */
  openMenu(message: ChatMessage, opener: HTMLElement, at?: { x: number; y: number }): void
  /** The reactions alone, above the message, for a double click. */
  openReactions(message: ChatMessage, opener: HTMLElement): void
  answer(message: ChatMessage): void
  /** The same reaction once more takes it back. */
  react(message: ChatMessage, emoji: string): Promise<void>
  askToDelete(message: ChatMessage): void
}

export interface OpenedAction {
  step: 'menu' | 'reactions' | 'edit' | 'delete' | 'forward'
  message: ChatMessage
  opener?: HTMLElement
  at?: { x: number; y: number }
}

export interface PinnedMessage {
  message: Readonly<Ref<ChatMessage | null>>
  isUpdating: Readonly<Ref<boolean>>
  /** Reads the pin from a record of the chat, an answer or a live event; what says nothing of it changes nothing. */
  learn(record: unknown): void
  /** Pins the message, or takes the pin away. */
  toggle(message: ChatMessage): Promise<void>
  /** For a message that was deleted. */
  forget(id: unknown): void
  hears: RoomHandlers
}

export interface ViewerPhoto {
  src: string
  alt?: string
}

const KEY: InjectionKey<Chat> = Symbol('chat')
export const provideChat = (chat: Chat) => provide(KEY, chat)

/** The conversation that a component stands in. */
export const useChat = (): Chat => inject(KEY)!
