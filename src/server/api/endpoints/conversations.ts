import { body, query, type Abortable, type RequestOptions } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

/** Which kind of chat it is, as the first word of its addresses. */
export type ConversationPath = 'chats' | 'city-chats' | 'global-chats'

/** Messages before a moment, or after so many newer ones. */
export interface MessagePageQuery {
  limit?: number
  before?: string
  offset?: number
}

/** What every conversation offers, whoever takes part in it. */
export const conversationsApi = {
  getMessages: (path: ConversationPath, chatId: string, page?: MessagePageQuery, options?: RequestOptions) =>
    GET`/${path}/${chatId}/messages`(query(page), options),
  getMessageContext: (
    path: ConversationPath,
    chatId: string,
    messageId: string,
    limit = 20,
    options?: Abortable,
  ) => GET`/${path}/${chatId}/messages/${messageId}/context`(query({ limit }), options),
  searchMessages: (path: ConversationPath, chatId: string, q: string, limit = 50, options?: Abortable) =>
    GET`/${path}/${chatId}/search`(query({ q, limit }), options),

  sendMessage: (path: ConversationPath, chatId: string, message: object, options?: RequestOptions) =>
    POST`/${path}/${chatId}/messages`(body(message), options),
  editMessage: (path: ConversationPath, messageId: string, content: string) =>
    PUT`/${path}/messages/${messageId}`(body({ content })),
  deleteMessage: (path: ConversationPath, messageId: string) => DELETE`/${path}/messages/${messageId}`(),
  /** The same reaction once more takes it back. */
  toggleReaction: (path: ConversationPath, messageId: string, emoji: string) =>
    POST`/${path}/messages/${messageId}/reaction`(body({ emoji })),
  setPinnedMessage: (path: ConversationPath, chatId: string, messageId: string | null) =>
    PUT`/${path}/${chatId}/pinned-message`(body({ messageId })),

  /** Between two people each message is read, in a group all up to one. */
  markMessagesRead: (
    path: ConversationPath,
    chatId: string,
    read: { messageIds: string[] } | { messageId: string },
    options?: RequestOptions,
  ) => POST`/${path}/${chatId}/read`(body(read), options),
}
