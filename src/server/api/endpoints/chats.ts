import { asFile, form, withName } from '../form'
import {
  body,
  noRetry,
  query,
  seconds,
  withToken,
  type Abortable,
  type RequestOptions,
} from '../requestOptions'
import { DELETE, GET, POST } from '../send'
import { packVideoMessage } from './packVideoMessage'

interface Forwarding {
  sourceKind: string
  sourceChatId: string
  messageId: string
  targetKind: string
  targetChatId: string
  operationId: string
}

interface Upload extends Abortable {
  /** Lets the upload be discarded when its message is given up. */
  operationId?: string
  authToken?: string
  onUploadProgress?: RequestOptions['onUploadProgress']
  /** In place of the usual one. */
  timeout?: number
}

/** A file for a message; the outbox sends it again if need be. */
const upload = (fields: Parameters<typeof form>[0], { operationId, authToken, ...rest }: Upload = {}) => ({
  ...form({ ...fields, operation_id: operationId }),
  ...withToken(authToken),
  ...noRetry,
  ...rest,
})

/** Chats of two people, about a help request or directly. */
export const chatsApi = {
  getMyChats: (options?: RequestOptions) => GET`/chats/my`(options),
  getChatByRequest: (requestId: string, options?: Abortable) =>
    GET`/chats/help-request/${requestId}`(options),
  getDirectChats: (options?: RequestOptions) => GET`/chats/direct`(options),
  getUnreadCount: (options?: Abortable) => GET`/chats/unread-count`(options),
  createChat: (chat: { participantId: string }) => POST`/chats`(body(chat)),
  /** With the other person. Also for chats of requests. */
  getDirectChat: (chatId: string, options?: Abortable) => GET`/chats/${chatId}/direct`(options),
  /** Notes that the person has looked into the chat, or only asks when the other one did. */
  visitChat: (chatId: string, options?: Abortable) =>
    POST`/chats/${chatId}/visit`(body({}), noRetry, options),
  getChatVisit: (chatId: string, options?: Abortable) => GET`/chats/${chatId}/visit`(options),
  deleteChat: (chatId: string) => DELETE`/chats/${chatId}`(),
  pinChat: (chatId: string) => POST`/chats/${chatId}/pin`(),
  muteChat: (chatId: string) => POST`/chats/${chatId}/mute`(),

  getChatMedia: (chatId: string, type = 'all', limit = 50, options?: Abortable) =>
    GET`/chats/${chatId}/media`(query({ type, limit }), options),
  sendChatMessage: (chatId: string, content: string, { clientMsgId }: { clientMsgId?: string } = {}) =>
    POST`/chats/${chatId}/messages`(body({ content, client_msg_id: clientMsgId })),

  getForwardTargets: () => GET`/chats/forward-targets`(),
  forwardMessageV1: (forwarding: Forwarding) => POST`/chats/forward`(body(forwarding)),

  uploadChatImage: async (file: Blob, options?: Upload) =>
    POST`/upload/chat-image`(seconds(60), upload({ image: withName(file, 'photo.jpg') }, options)),
  uploadChatVideo: async (file: Blob, thumbnail: string | null = null, options?: Upload) =>
    POST`/upload/chat-video`(seconds(180), upload(packVideoMessage(file, thumbnail), options)),
  uploadChatDocument: async (file: Blob, options?: Upload) =>
    POST`/upload/chat-document`(seconds(120), upload({ document: withName(file, 'document') }, options)),
  uploadVoiceMessage: async (recording: Blob, duration: number, options?: Upload) =>
    POST`/upload/voice-message`(
      seconds(60),
      upload({ voice: asFile(recording, 'voice.webm'), duration }, options),
    ),
  discardChatMediaUpload: async (operationId: string, { authToken }: { authToken?: string } = {}) =>
    operationId
      ? DELETE`/upload/chat-media/${operationId}`(withToken(authToken), seconds(10), noRetry)
      : null,
  getVoiceTranscript: (messageId: string) => GET`/chats/messages/${messageId}/transcript`(),
  requestVoiceTranscript: (messageId: string) => POST`/chats/messages/${messageId}/transcript`(),
}
