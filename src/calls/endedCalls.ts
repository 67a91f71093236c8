const MOST = 32
let ended: string[] = []

/** A push message or a lost reply may name a call that is over already: it must not ring again. */
export function rememberEndedCall(callId: string) {
  ended = [...ended.filter(known => known !== callId), callId].slice(-MOST)
}

export const hasEnded = (callId: string) => ended.includes(callId)
