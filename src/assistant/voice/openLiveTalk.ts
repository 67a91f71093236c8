import type { Lifetime } from '@/lib/createLifetime'
import { listen } from '@/lib/listen'
import { randomKey } from '@/lib/randomKey'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { apiService } from '@/server/api/apiService'
import {
  claimCriticalAudioSession,
  CRITICAL_SESSION_EVENT,
  isCriticalAudioSessionActive,
  releaseCriticalAudioSession,
} from '@/server/sounds/criticalAudioSession'
import { acquireAssistantCallAudio } from './acquireAssistantCallAudio'
import { createVoiceOutput } from './createVoiceOutput'
import { openRelay } from './openRelay'
import { endTalkOnError } from './endTalkOnError'
import { readVoiceTicket } from './readVoiceTicket'
import { startVoiceCapture } from './startVoiceCapture'
import { createVoiceSessionError } from './createVoiceSessionError'

/** Nothing else sounds during the talk, and a call ends it. */
function silenceOtherSounds(talk: Lifetime, owner: string) {
  if (isCriticalAudioSessionActive()) throw createVoiceSessionError('UNAVAILABLE')
  const permit = claimCriticalAudioSession(owner)
  talk.whenOver(() => releaseCriticalAudioSession(permit))
  talk.run(() =>
    listen(window, CRITICAL_SESSION_EVENT, () => talk.end(createVoiceSessionError('INTERRUPTED'))),
  )
}

/** Whoever leaves the page knows that the talk is over. All else is a failure. */
function endWithSurroundings(talk: Lifetime, context: AudioContext) {
  talk.run(() => {
    watchPageVisibility(inSight => inSight || talk.end())
    listen(window, 'pagehide', () => talk.end())
    listen(window, 'offline', () => talk.end(createVoiceSessionError('OFFLINE')))
    listen(
      context,
      'statechange',
      () => context.state === 'running' || talk.end(createVoiceSessionError('INTERRUPTED')),
    )
  })
}

function limit(talk: Lifetime, seconds: number) {
  const timer = setTimeout(() => talk.end(createVoiceSessionError('ACCESS_CHANGED')), seconds * 1000)
  talk.whenOver(() => clearTimeout(timer))
}

/** Both voices go to the meter, and only the answer to the loudspeaker. */
function connectSound(context: AudioContext) {
  const meter = new AnalyserNode(context, { fftSize: 512 })
  const speaker = new GainNode(context)
  speaker.connect(context.destination)
  speaker.connect(meter)
  return { meter, speaker }
}

/** Talks with the assistant from now on until the talk is over. Rejects where that can't come about. */
export async function openLiveTalk(talk: Lifetime, context: AudioContext) {
  const owner = randomKey('assistant-voice:')
  silenceOtherSounds(talk, owner)
  endWithSurroundings(talk, context)
  await talk.during(acquireAssistantCallAudio(talk, owner))

  const ticket = readVoiceTicket(await apiService.createAssistantVoiceSession({ signal: talk.signal }))
  limit(talk, ticket.maxSeconds)
  const relay = await openRelay(talk, ticket)
  const { meter, speaker } = connectSound(context)
  const output = createVoiceOutput({ context, speaker, send: relay.send })
  relay.onEvent(output.handleEvent)

  const append = (frame: ArrayBuffer) =>
    relay.send({
      type: 'input_audio_buffer.append',
      audio: btoa(String.fromCharCode(...new Uint8Array(frame))),
    })
  const microphone = await startVoiceCapture(talk, context, append)
  microphone.connect(meter)
  return { interrupt: endTalkOnError(talk, () => output.interrupt()), /** How both sound now. */ meter }
}

export type LiveTalk = Awaited<ReturnType<typeof openLiveTalk>>
