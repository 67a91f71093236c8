import { keyOfReason, withoutSign } from '@/chat/calls/callOutcome'
import callSystemTexts from '@/chat/calls/callSystemTexts'
import { pause } from '@/lib/pause'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '@/server/api/apiService'
import { wsService } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import { CALL_RINGS_MS } from '@/shell/back/pushTarget'
import { useToast } from '@/shell/toasts/useToast'
import type { Call } from '../call'
import { fetchCallStatus } from '../callOutcomes'
import { readCallHistory } from '../contracts'
import { tellFailure } from './callFailure'
import type { EndReason } from './endCallOnService'

const CONNECTS_WITHIN_MS = 40_000
const ASK_EVERY_MS = 4000
/** Until then the live connection tells what the service has just answered. */
const TOLD_WITHIN_MS = 2000

/** In the words that a chat has for it. */
function tellOutcome({ state: { remoteParty } }: Call, key: Parameters<typeof callSystemTexts>[0]) {
  useToast().answer('info', withoutSign(callSystemTexts(key)), remoteParty?.full_name ?? undefined)
}

/** Ends a call whose line or other side has gone. Who still waits to hear somebody is told that nobody comes. */
export function endLostCall(call: Call, reason?: EndReason) {
  const { isOver } = call
  const { callStatus, callType, isOffered } = call.state
  call.end(reason)
  if (isOver) return
  if (callStatus === 'connecting' && !isOffered) tellFailure(call)
  // Where the service tells the end, the other may just have hung up.
  if (callStatus === 'reconnecting' && reason === 'error') tellOutcome(call, `${callType}.interrupted`)
}

/** The service tells that a call is over, but not why. Whoever still hears it ring is told why nobody answers. */
export async function handleCallEnd(
  call: Call,
  likely: 'rejected' | 'missed' | 'notConnected',
  toTell?: EndReason,
) {
  const { callStatus, callType } = call.state
  const rings = !call.isOver && callStatus === 'ringing'
  endLostCall(call, toTell)
  if (!rings) return
  const reason = (await findReason(call.callId)) ?? likely
  // Not by a press here: the person calls from another window, or had no line for too long.
  const why = reason === 'cancelled' ? 'notConnected' : reason
  tellOutcome(call, `${callType}.${why}.outgoing`)
}

async function findReason(callId: string | null) {
  try {
    const reply = await withDeadline(4000, signal => apiService.getCallHistory(5, { signal }))
    return keyOfReason(readCallHistory(reply).find(({ id }) => id === callId)?.status)
  } catch (failure) {
    logger.warn('Why nobody has answered is unknown:', failure)
  }
}

/** Nobody has answered yet, here or at the other end. */
export const isRinging = ({ direction, state: { callStatus } }: Call) =>
  callStatus === (direction === 'incoming' ? 'idle' : 'ringing')

/** The word of its end may have been lost. */
export function limitRinging(call: Call, lastsMs = CALL_RINGS_MS) {
  // Nobody is to answer a caller who has gone. Whoever is called may still answer on another device.
  const toTell = call.direction === 'outgoing' ? 'ended' : undefined
  const limit = setTimeout(() => isRinging(call) && handleCallEnd(call, 'notConnected', toTell), lastsMs)
  call.whenOver(() => clearTimeout(limit))
}

const readStatus = ({ callId, signal }: Call) => fetchCallStatus(callId, signal)

/**
 * The live connection may belong to a Wi-Fi that the caller has just left, which nobody notices for most of a minute: it
 * would ring on for them while the other has answered, and hears nothing.
 */
export async function askWhileRinging(call: Call) {
  let known: string | null = null
  while (!call.isOver && isRinging(call)) {
    const status = await readStatus(call).catch(() => known)
    // Some services may list it late, or only calls of others.
    const isNews = status !== known && (known === 'ringing' || status === 'accepted')
    known = status
    if (isNews) await pause(TOLD_WITHIN_MS, call.signal)
    if (isNews && !call.isOver && isRinging(call)) wsService.renew()
    await pause(ASK_EVERY_MS, call.signal)
  }
}

/** For a call that both want from now on: it doesn't wait for ever for a way between the two devices. */
export function limitConnecting(call: Call) {
  const limit = setTimeout(() => call.state.hasConnected || endLostCall(call, 'error'), CONNECTS_WITHIN_MS)
  call.whenOver(() => clearTimeout(limit))
}

/** Somebody has answered: the other person, or the same one in another window. */
export function handleCallAcceptance(call: Call) {
  if (!isRinging(call)) return
  if (call.direction === 'incoming') return call.end()
  call.state.callStatus = 'connecting'
  limitConnecting(call)
}

/** While the live connection was down, nobody could tell what became of a call. Who hears the other knows it. */
export async function refreshCallStatus(call: Call) {
  const isHeard = () => call.state.callStatus === 'connected'
  if (isHeard()) return
  try {
    const status = await readStatus(call)
    if (isHeard()) return
    if (!status) void handleCallEnd(call, 'notConnected')
    else if (status !== 'ringing') handleCallAcceptance(call)
  } catch (failure) {
    if (!call.isOver) logger.warn('What has become of a call is unknown:', failure)
  }
}
