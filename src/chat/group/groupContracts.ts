import * as v from 'valibot'
import { hasCode } from '@/lib/codedError'
import { defineContract, object, uuid, wholeNumber } from '@/lib/defineContract'
import type { ChatMessage } from '@/server/device/chatMessages'
import type { HistoryPage } from '../conversation/conversation'

/* What the service says of cities, of the rooms of many, and of what is written there. */

const success = v.literal(true)
const filled = v.pipe(v.string(), v.regex(/\S/))
const positive = v.pipe(wholeNumber, v.minValue(1))

const counts = { participants_count: wholeNumber, messages_count: wholeNumber }

const CityRoom = v.pipe(
  object({
    id: uuid,
    city_id: filled,
    city_name: filled,
    ...counts,
    isMuted: v.boolean(),
    notifications_muted: v.boolean(),
  }),
  v.check(({ isMuted, notifications_muted }) => isMuted === notifications_muted),
)
export type CityRoom = v.InferInput<typeof CityRoom>

const GlobalRoom = object({ id: filled, ...counts, isMuted: v.boolean() })
export type GlobalRoom = v.InferInput<typeof GlobalRoom>

/** A room of many: that of a city, or the one of everybody. */
export type GroupRoom = GlobalRoom & Partial<CityRoom>

/* Lists of chats keep rooms on the device too, and may know less of them. */
export const isCityRoom = <Kept>(kept: Kept): kept is Kept & CityRoom => v.is(CityRoom, kept)
export const isGlobalRoom = <Kept>(kept: Kept): kept is Kept & GlobalRoom => v.is(GlobalRoom, kept)

/** Rooms stand in one place, the list of rooms. Whatever is learned of one goes there, also when it is closed by then. */
export type ChangeRoom = (id: string, fields: Partial<GroupRoom>) => void

const City = object({ id: positive, name: filled, region: filled, population: positive })
/** A city whose room can be joined. */
export type CityCatalogEntry = v.InferInput<typeof City>

const CITY = 'CITY_CHAT_CONTRACT_INVALID'
/** The service has answered, but with something that makes no sense. */
export const isBrokenReplyError = (error: unknown) => hasCode(error, CITY)

const cityContract = <Reply, Read>(schema: v.GenericSchema<Reply, Read>) => defineContract(CITY, schema)
const globalContract = <Reply, Read>(schema: v.GenericSchema<Reply, Read>) =>
  defineContract('GLOBAL_CHAT_CONTRACT_INVALID', schema)

const MyCityChats = cityContract(object({ success, count: wholeNumber, data: v.array(CityRoom) }))
export const parseMyCityChats = (reply: unknown): CityRoom[] => MyCityChats.parse(reply).data

const Cities = cityContract(object({ success, count: wholeNumber, data: v.array(City) }))
export const parseCityCatalog = (reply: unknown): CityCatalogEntry[] => Cities.parse(reply).data

/** The room of the very city that was asked for. */
export const parseCityChatJoin = (reply: unknown, { id, name }: CityCatalogEntry): CityRoom =>
  cityContract(
    v.pipe(
      object({ success, data: CityRoom }),
      v.check(({ data }) => data.city_id === String(id) && data.city_name === name),
    ),
  ).parse(reply).data

const GlobalJoin = globalContract(object({ success, data: GlobalRoom }))
export const parseGlobalChatJoin = (reply: unknown): GlobalRoom => GlobalJoin.parse(reply).data

/** Where the next page begins. An older service says nothing of it: there messages are counted. */
const Paging = object({
  hasMore: v.boolean(),
  nextCursor: v.nullable(v.pipe(filled, v.maxLength(512))),
  limit: v.pipe(positive, v.maxValue(100)),
})
function isPagingSound(data: object) {
  if (!Object.keys(Paging.entries).some(name => name in data)) return true
  return v.is(Paging, data) && data.hasMore === (data.nextCursor !== null)
}

/** A page of exactly this room. */
const pageOf = (chatId: string, room: v.GenericSchema<GlobalRoom>, message: v.GenericSchema<ChatMessage>) =>
  object({
    success,
    data: v.pipe(
      v.looseObject({
        chat: v.pipe(
          room,
          v.check(({ id }) => id === chatId),
        ),
        messages: v.array(message),
        totalMessages: wholeNumber,
      }),
      v.check(data => isPagingSound(data)),
    ),
  })

function asPage({
  chat,
  messages,
  totalMessages,
  hasMore,
  nextCursor,
}: Record<string, unknown>): HistoryPage {
  return {
    messages: messages as ChatMessage[],
    hasMore: (hasMore as boolean | undefined) ?? null,
    nextCursor: (nextCursor as string | null | undefined) ?? null,
    // It may have been counted before the last of them came.
    total: Math.max(totalMessages as number, (messages as ChatMessage[]).length),
    record: chat,
  }
}

export const parseCityChatHistory = (reply: unknown, chatId: string): HistoryPage =>
  asPage(
    cityContract(pageOf(chatId, CityRoom, object({ id: uuid, city_chat_id: v.literal(chatId) }))).parse(reply)
      .data,
  )

export const parseGlobalChatHistory = (reply: unknown, chatId: string): HistoryPage =>
  asPage(globalContract(pageOf(chatId, GlobalRoom, object({ id: filled }))).parse(reply).data)

/** How many people are online, as the room of everybody tells it. */
export const isOnlineCount = (told: unknown): told is number => v.is(wholeNumber, told)
