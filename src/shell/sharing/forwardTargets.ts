import { searchable } from '@/lib/searchable'
import { asRecord } from '@/lib/unknown'
import type { Person } from '@/server/person'
import navigationTexts from '../navigationTexts'
import t from './forwardTexts'

const KINDS = ['direct', 'city', 'global'] as const
export type ForwardTargetKind = (typeof KINDS)[number]

/** A chat that something can be sent on to, or a friend with whom there is none yet. */
export interface ForwardTarget {
  key: string
  kind: ForwardTargetKind
  chatId: string | null
  participantId: string | null
  label: string
  subtitle: string
  avatarUrl: string
  existingChat: boolean
}

export const toTrimmedString = (value: unknown) => String(value ?? '').trim()
const isKind = (value: unknown): value is ForwardTargetKind => KINDS.includes(value as ForwardTargetKind)

/** Of a chat without a title. */
const nameOf = (kind: ForwardTargetKind) =>
  kind === 'global' ? navigationTexts('globalChat') : t(`chat.${kind}`)

function chatTarget(given: unknown): ForwardTarget | null {
  const chat = asRecord(given)
  const { kind } = chat
  const chatId = toTrimmedString(chat.chatId)
  if (!isKind(kind) || !chatId) return null
  return {
    key: `${kind}:${chatId}`,
    kind,
    chatId,
    participantId: toTrimmedString(chat.participantId) || null,
    label: toTrimmedString(chat.title) || nameOf(kind),
    subtitle: toTrimmedString(chat.subtitle) || t(kind === 'direct' ? 'chat.direct' : 'chat'),
    avatarUrl: toTrimmedString(chat.avatarUrl),
    existingChat: true,
  }
}

const friendTarget = ({ id, full_name, avatar_url }: Person): ForwardTarget => ({
  key: `friend:${id}`,
  kind: 'direct',
  chatId: null,
  participantId: id,
  label: toTrimmedString(full_name) || t('friend'),
  subtitle: t('newChat'),
  avatarUrl: toTrimmedString(avatar_url),
  existingChat: false,
})

/**
 * The chats in the order of the service, then the friends with whom there is no chat yet. The chat that the message
 * comes from is left out.
 */
export function buildForwardTargets(given: {
  chats?: readonly unknown[] | null
  friends?: readonly Person[] | null
  sourceKind?: unknown
  sourceChatId?: unknown
  sourceParticipantId?: unknown
}): ForwardTarget[] {
  const sourceKind = isKind(given.sourceKind) ? given.sourceKind : 'direct'
  const source = `${sourceKind}:${toTrimmedString(given.sourceChatId)}`

  const chats = (given.chats ?? []).map(chatTarget).filter(target => target !== null)
  const listed = new Set(chats.map(chat => chat.participantId))
  if (sourceKind === 'direct') listed.add(toTrimmedString(given.sourceParticipantId))

  const friends = (given.friends ?? []).filter(({ id }) => !listed.has(id))
  return [...chats.filter(({ key }) => key !== source), ...friends.map(friendTarget)]
}

export const kindLabel = ({ kind }: ForwardTarget) => t(`kind.${kind}`)

export function filterTargets(targets: readonly ForwardTarget[], query: string): ForwardTarget[] {
  const wanted = searchable(query)
  return targets.filter(target =>
    searchable([target.label, target.subtitle, kindLabel(target)].join(' ')).includes(wanted),
  )
}
