import { createActions } from '../actions/createActions'
import { createPinned } from '../actions/createPinned'
import { createLocationSender } from '../attach/createLocationSender'
import { createComposer } from '../composer/createComposer'
import { createHistory } from '../history/createHistory'
import { createScrollControl } from '../messageList/createScrollControl'
import { createChatOutbox } from '../outbox/createChatOutbox'
import { createReading } from '../reading/createReading'
import type { Chat } from './chat'
import type { Conversation } from './conversation'
import { createMessages } from './createMessages'

/** Each part gets the chat and uses the others only once all are there: in its functions, not while it is made. */
export function createChat(conversation: Conversation, viewer: Chat['viewer']): Chat {
  const chat = {
    conversation,
    viewer,
    view: createScrollControl(),
    messages: createMessages(conversation),
  } as Chat
  chat.composer = createComposer(chat)
  chat.sending = createChatOutbox(chat)
  chat.place = createLocationSender(chat)
  chat.pinned = createPinned(chat)
  chat.history = createHistory(chat)
  chat.actions = createActions(chat)
  // It watches the others from the beginning.
  chat.reading = createReading(chat)
  return chat
}
