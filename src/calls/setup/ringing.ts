import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { readActiveCalls } from '../contracts'
import { hearEnd, limitConnecting } from './loseCall'

/** Longer than any call rings: the word of its end may have been lost. */
const LONGEST_MS = 60_000

/** Nobody has answered yet, here or at the other end. */
export const isRinging = ({ direction, state: { callStatus } }: Call) =>
  callStatus === (direction === 'incoming' ? 'idle' : 'ringing')

export function limitRinging(call: Call, lastsMs = LONGEST_MS) {
  const limit = setTimeout(() => isRinging(call) && hearEnd(call, 'notConnected'), lastsMs)
  call.whenOver(() => clearTimeout(limit))
}

/** Somebody has answered: the other person, or the same one in another window. */
export function hearAcceptance(call: Call) {
  if (!isRinging(call)) return
  if (call.direction === 'incoming') return call.end()
  call.state.callStatus = 'connecting'
  limitConnecting(call)
}

/** While the live connection was down, nobody could tell what became of a call. Who hears the other knows it. */
export async function askWhatBecameOf(call: Call) {
  const isHeard = () => call.state.callStatus === 'connected'
  if (isHeard()) return
  try {
    const calls = readActiveCalls(await apiService.getActiveCalls({ signal: call.signal }))
    const status = calls.find(({ callId }) => callId === call.callId)?.status
    if (isHeard()) return
    if (!status) void hearEnd(call, 'notConnected')
    else if (status !== 'ringing') hearAcceptance(call)
  } catch (failure) {
    if (!call.isOver) logger.warn('What has become of a call is unknown:', failure)
  }
}
