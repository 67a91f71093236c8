import { minutesAndSeconds } from '@/lib/minutesAndSeconds'
import type { ChatMessage } from '@/server/device/chatMessages'
import './callSystemTexts'

/** How a call is told to people, as the service names it. */
export const CallOutcome = Object.freeze({
  CONNECTED: 'connected',
  /** Taken, but nobody knows whether anything was heard. */
  SILENT: 'silent',
  NOT_CONNECTED: 'not-connected',
  IN_PROGRESS: 'in-progress',
} as const)
export type CallOutcome = (typeof CallOutcome)[keyof typeof CallOutcome]

/** What the service tells of a call; older records lack some of it. */
export interface CallRecord {
  status?: unknown
  outcome_status?: unknown
  accepted_at?: unknown
  connected_at?: unknown
  signaling_status?: unknown
  signaling_duration_seconds?: unknown
  duration_seconds?: unknown
  media_status?: unknown
  media_duration_seconds?: unknown
  conversation_duration_seconds?: unknown
}

interface CallSystemMessagePresentation {
  /** For `translate`, with the parameters. */
  messageKey: string
  params: Record<string, string>
  /** As seen by whoever reads it, if they took part. */
  direction?: 'outgoing' | 'incoming'
}

const ENDED = new Set([
  'ended',
  'completed',
  'missed',
  'rejected',
  'cancelled',
  'timeout',
  'interrupted',
  'failed',
])
const SHORTEST_TALK = 3

const KEY_OF_REASON = new Map<string, 'rejected' | 'cancelled' | 'missed' | 'interrupted' | 'failed'>([
  ['rejected', 'rejected'],
  ['declined', 'rejected'],
  ['cancelled', 'cancelled'],
  ['timeout', 'missed'],
  ['no_answer', 'missed'],
  ['missed', 'missed'],
  ['busy', 'missed'],
  ['disconnected', 'interrupted'],
  ['error', 'failed'],
  ['failed', 'failed'],
])

const lowerCase = (value: unknown) => String(value ?? '').toLowerCase()
/** Which text tells why two people haven't talked. */
export const keyOfReason = (reason: unknown) => KEY_OF_REASON.get(lowerCase(reason))
const knownOutcome = (value: unknown) => Object.values(CallOutcome).find(outcome => outcome === value)

/** Null when it isn't told or makes no sense. */
function secondsOf(told: unknown): number | null {
  const seconds = told === null || told === '' ? NaN : Number(told)
  return seconds >= 0 && seconds < Infinity ? seconds : null
}

export function classifyCallOutcome(call: CallRecord = {}): CallOutcome {
  const told = knownOutcome(call.outcome_status)
  if (told) return told
  if (!ENDED.has(lowerCase(call.status))) return CallOutcome.IN_PROGRESS

  const wasAccepted = call.accepted_at || call.connected_at || call.signaling_status === 'accepted'
  const seconds = secondsOf(call.signaling_duration_seconds ?? call.duration_seconds)
  if (!wasAccepted || !seconds) return CallOutcome.NOT_CONNECTED
  if (call.media_status === 'confirmed') return CallOutcome.CONNECTED
  return seconds < SHORTEST_TALK ? CallOutcome.NOT_CONNECTED : CallOutcome.SILENT
}

export const getConversationSeconds = (call: CallRecord = {}): number | null =>
  classifyCallOutcome(call) === CallOutcome.CONNECTED
    ? secondsOf(call.conversation_duration_seconds ?? call.media_duration_seconds)
    : null

/** 65 seconds are "1:05", an hour more "1:01:05". */
export function formatCallDuration(seconds: number): string {
  const hours = Math.floor(seconds / 3600)
  const rest = minutesAndSeconds(seconds % 3600)
  return hours ? `${hours}:${rest.padStart(5, '0')}` : rest
}

/** The texts of calls begin with a sign of their own. Where an icon stands beside them, it takes its place. */
export const withoutSign = (text: string) => text.replace(/^\p{Extended_Pictographic}\ufe0f?\s*/u, '')

/** What a message about a call says to whoever reads it; null when only its own text tells. */
export function presentCallSystemMessage(
  message: ChatMessage = {},
  { viewerId = null }: { viewerId?: unknown } = {},
): CallSystemMessagePresentation | null {
  const { message_type, metadata, content } = message
  if (message_type !== 'system' || metadata?.kind !== 'call') return null
  const direction = directionOf(metadata, viewerId)
  const told = describe(metadata)
  if (told && !direction) return told
  if (told) return { ...told, messageKey: `${told.messageKey}.${direction}`, direction }

  const text = typeof content === 'string' ? content.trim() : ''
  if (!text || !direction) return null
  return { messageKey: `chat.callSystem.legacy.${direction}`, params: { text }, direction }
}

function directionOf({ caller_id, callee_id }: Record<string, unknown>, viewerId: unknown) {
  const viewer = String(viewerId ?? '')
  if (!viewer) return undefined
  if (String(caller_id ?? '') === viewer) return 'outgoing'
  return String(callee_id ?? '') === viewer ? 'incoming' : undefined
}

function describe(metadata: Record<string, unknown>): CallSystemMessagePresentation | null {
  const { call_type: medium, reason } = metadata
  const outcome = knownOutcome(metadata.outcome_status)
  if ((medium !== 'audio' && medium !== 'video') || !outcome) return null
  const say = (part: string, params = {}) => ({ messageKey: `chat.callSystem.${medium}.${part}`, params })

  if (outcome === CallOutcome.SILENT) return say('silent')
  if (outcome === CallOutcome.IN_PROGRESS) return say('inProgress')
  if (outcome === CallOutcome.NOT_CONNECTED) return say(keyOfReason(reason) ?? 'notConnected')
  const seconds = secondsOf(metadata.conversation_duration_seconds)
  return seconds === null ? null : say('connected', { duration: formatCallDuration(seconds) })
}

export function summarizeCallOutcomes(calls: unknown) {
  const records: CallRecord[] = Array.isArray(calls) ? calls : []
  const outcomes = records.map(classifyCallOutcome)
  const count = (wanted: CallOutcome) => outcomes.filter(outcome => outcome === wanted).length
  const talks = records.map(getConversationSeconds).filter(seconds => seconds !== null)
  return {
    total: records.length,
    connected: count(CallOutcome.CONNECTED),
    silent: count(CallOutcome.SILENT),
    notConnected: count(CallOutcome.NOT_CONNECTED),
    inProgress: count(CallOutcome.IN_PROGRESS),
    averageConversationSeconds: talks.length
      ? Math.round(talks.reduce((sum, seconds) => sum + seconds) / talks.length)
      : 0,
  }
}
