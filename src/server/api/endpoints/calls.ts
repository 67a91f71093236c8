import { body, keepalive, keyed, noRetry, query, seconds, unshared, type Abortable } from '../requestOptions'
import { GET, POST } from '../send'

interface NewCall {
  targetUserId: string
  callType: 'audio' | 'video'
  chatId: string | null
  helpRequestId: string | null
}

/** Both wait: a reply that doesn't come is soon asked for again, on a new connection. */
const impatient = { ...seconds(8), resetTimeout: true }

/** For about half a minute: until then the other person would wait for a line that has gone. */
const persistent = { retrySafe: true, retries: 15, resetTimeout: true }

/** For twenty seconds: a tunnel ends no call, and after that another description takes its place. */
const untilLate = { retrySafe: true, retries: 15 }

/** Calls between two people. What may reach the service twice carries a key, or does no harm the second time. */
export const callsApi = {
  getCallIceServers: (options?: Abortable) => GET`/calls/ice-servers`(options),
  getIceServers: () => GET`/webrtc/ice-servers`(),
  initiateCall: (call: NewCall, key: string) => POST`/calls/initiate`(body(call), keyed(key), impatient),
  acceptCall: (callId: string, key: string) => POST`/calls/${callId}/accept`(keyed(key), impatient),
  endCall: (callId: string, reason: 'ended' | 'rejected' | 'error') =>
    POST`/calls/${callId}/end`(body({ reason }), persistent, keepalive),
  sendCallDescription: (callId: string, sdp: RTCSessionDescriptionInit, options?: Abortable) =>
    POST`/calls/${callId}/sdp`(body({ sdp, type: sdp.type }), untilLate, options),
  sendIceCandidate: (callId: string, candidate: object, options?: Abortable) =>
    POST`/calls/${callId}/ice-candidate`(body({ candidate }), noRetry, options),
  sendCallStats: (callId: string, report: object) =>
    POST`/calls/${callId}/stats`(body(report), seconds(4), {
      retrySafe: true,
      retryFaults: true,
      resetTimeout: true,
    }),
  getCallHistory: (limit: number, options?: Abortable) => GET`/calls/history`(query({ limit }), options),
  getActiveCalls: (options?: Abortable) => GET`/calls/active`(seconds(5), unshared, options),
}
