type Line = Pick<
  RTCPeerConnection,
  'signalingState' | 'setRemoteDescription' | 'setLocalDescription' | 'createOffer' | 'createAnswer'
>

interface Step {
  connection: Line
  /** Asked after every wait: the call may be over by then. */
  isCurrent?: () => boolean
}

interface Received extends Step {
  createSessionDescription?: (told: RTCSessionDescriptionInit) => RTCSessionDescriptionInit
  /** Uses the other's ways that came before their description. */
  flushIceCandidates?: () => unknown
}

const always = () => true
const asItIs = (told: RTCSessionDescriptionInit) => told

/** Waits for one thing after the other, and stops where the call is over. */
const waitsOf =
  (what: string, isCurrent: () => boolean) =>
  async <Result>(work: Result, when: string): Promise<Awaited<Result>> => {
    const result = await work
    if (!isCurrent()) throw new Error(`${what} became stale ${when}`)
    return result
  }

/** Tells one offer from another. */
export function sdpOfferKey(description: { type?: string; sdp?: string } | string): string {
  const { type = 'offer', sdp } = typeof description === 'string' ? { sdp: description } : description
  if (!sdp) throw new TypeError('SDP description requires non-empty sdp')
  return `${type.trim().toLowerCase()}\0${sdp}`
}

/** Offers what this device sends and takes. */
export async function sendSdpOffer({
  connection,
  callId,
  offerOptions,
  sendOffer,
  isCurrent = always,
}: Step & {
  callId: string
  offerOptions?: RTCOfferOptions
  sendOffer: (callId: string, offer: RTCSessionDescriptionInit) => Promise<unknown>
}): Promise<true> {
  if (!isCurrent()) throw new Error('SDP offer context is stale')
  const until = waitsOf('SDP offer', isCurrent)
  const offer = await until(connection.createOffer(offerOptions), 'after createOffer')
  await until(connection.setLocalDescription(offer), 'after local description')
  await until(sendOffer(callId, offer), 'after server acknowledgement')
  return true
}

/** Answers the other's offer. An own one that is still unanswered gives way to it. */
export async function answerSdpOffer({
  connection,
  offer,
  createSessionDescription = asItIs,
  flushIceCandidates,
  sendAnswer,
  isCurrent = always,
}: Received & {
  offer: RTCSessionDescriptionInit
  sendAnswer: (answer: RTCSessionDescriptionInit) => Promise<unknown>
}): Promise<true> {
  const until = waitsOf('SDP answer', isCurrent)
  if (['stable', 'have-local-offer'].includes(connection.signalingState)) {
    await until(connection.setRemoteDescription(createSessionDescription(offer)), 'after remote description')
    await until(flushIceCandidates?.(), 'while applying ICE candidates')
  }
  if (connection.signalingState !== 'have-remote-offer')
    throw new Error(`Wrong signaling state for answer: ${connection.signalingState}`)
  const answer = await until(connection.createAnswer(), 'after createAnswer')
  await until(connection.setLocalDescription(answer), 'after local description')
  await until(sendAnswer(answer), 'after server acknowledgement')
  return true
}

/** False when this device wasn't waiting for an answer. */
export async function applyRemoteSdpAnswer({
  connection,
  answer,
  createSessionDescription = asItIs,
  flushIceCandidates,
  isCurrent = always,
}: Received & { answer: RTCSessionDescriptionInit }): Promise<boolean> {
  if (connection.signalingState !== 'have-local-offer') return false
  if (!isCurrent()) throw new Error('Remote SDP answer context is stale')
  const until = waitsOf('Remote SDP answer', isCurrent)
  await until(connection.setRemoteDescription(createSessionDescription(answer)), 'after remote description')
  await until(flushIceCandidates?.(), 'while applying ICE candidates')
  return true
}
