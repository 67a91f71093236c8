import type { Ref } from 'vue'
import type { ConversationPath } from '@/server/api/endpoints/conversations'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { OutboxItem } from '@/server/device/offlineQueue'
import type { ClientEventName } from '@/server/live/events'
import type { Person } from '@/server/person'

/** A chat, and all in which its kind differs. Only the functions that make one look at the kind. */
export interface Conversation {
  /** The chat of a request is 'direct' too. */
  kind: OutboxItem['chatType']
  /** As the service knows it. */
  id: string
  /** Names this chat of this account on the device: its kept messages, its loads, its draft. */
  scope: string
  /** The account that has it open. */
  me: string
  path: ConversationPath
  live: {
    prefix: 'chat' | 'city_chat' | 'global_chat'
    idField: 'chatId' | 'cityChatId' | 'globalChatId'
    /** The events by which the service tells that others type. */
    typing: [starts: string, stops: string]
    /** There is no other room of this kind: whatever is told belongs to it, whether or not it says so. */
    isOnlyRoom?: boolean
  }
  /** What an unsent message says of where it belongs. */
  destination: Partial<OutboxItem>
  /** Checks a page of its history. */
  readPage(reply: unknown): HistoryPage
  /** What the service has said about the chat itself when it was opened, before any page. */
  record?: Readonly<Ref<unknown>>
  /** What a page says about the chat itself: its people, its request. */
  learn(record: unknown): void
  /** How the service has refused the history, until it gives it again. Only whoever asks for the history writes it. */
  refusal: Ref<403 | 404 | null>
  /** The page of ours that goes along with a message when it is shared outside. */
  readonly sharedPage: string
  /** Between two people the other one, once known. Earlier helpers may still read along. */
  readonly partner?: Person
  /** The help request it is about, if it is about one. */
  readonly requestId?: string
  /** The help request to which the partner's places lead: they wait there for the person as their helper. */
  readonly placesLeadTo?: string
  /** Why nobody can write now. */
  blocked: Readonly<Ref<Blocked | null>>
  traits: ConversationTraits
}

interface Blocked {
  title: string
  text: string
  /** What is still to be sent never goes. */
  isFinal?: boolean
  /** The person has no place in the chat any more: this is all that is left of it here. */
  isGone?: boolean
}

export interface HistoryPage {
  /** The oldest first. */
  messages: ChatMessage[]
  /** Null where pages are counted: then the total tells. */
  hasMore: boolean | null
  /** Leads to the page before; null where pages are counted from the newest message. */
  nextCursor: string | null
  /** How many messages the chat has, where the service tells. */
  total: number | null
  /** What it says about the chat itself. */
  record: unknown
}

/** In what a conversation between two people differs from one of many. */
export interface ConversationTraits {
  /** A row's element has this and the message's id as its own. */
  rowId: 'msg-' | 'city-message-' | 'global-message-'
  /** Messages are marked as read one by one, or all up to the newest at once: then none is shown as unread. */
  reads: 'each' | 'upTo'
  /** Out of sight it leaves the live room, so that the phone gets notifications. */
  leavesWhenHidden: boolean
  asksForMissed: boolean
  /** With which `offset` the service wants to be asked for the newest page, if with any. */
  newestOffset?: 0
  tellsDelivery: boolean
  /** Whose quick phrases are offered, if any are. */
  quickPhrases: 'driver' | 'helper' | null
  sendsDocumentsAtOnce: boolean
  /** *bold* and its like are shown as such. */
  marksText: boolean
  /** The space bar records while it is held. */
  recordsBySpace: boolean
  /** The service writes down what voice messages say. */
  writesDownVoices: boolean
  showsSenders: boolean
  /** What the service doesn't take goes back into the composer. */
  returnsRefusedUpload: boolean
  /** What counts only when the service says that it has been done. */
  confirms: 'edits' | 'deletions' | null
  forwards: boolean
  place: {
    /** The accuracy is in whole metres, where it is known. */
    text: (accuracy: number | null) => string
    accuracy: 'accuracy' | 'location_accuracy'
    /** Somebody may drive there: a guess is worse than nothing. */
    isExact: boolean
    /** Its row waits until the service has it. */
    waits: boolean
  }
  relativeTimes: boolean
  searchTitle: () => string
}

/** The name of an event that the client sends, such as `city_chat:join`. */
export const liveEventName = <Name extends 'join' | 'leave' | 'markRead' | 'typing' | 'stopTyping'>(
  { live }: Conversation,
  name: Name,
): ClientEventName => `${live.prefix}:${name}`

/** What a live event or message says about which chat it belongs to. */
export const chatIdField = ({ live, id }: Conversation) => ({ [live.idField]: id })
