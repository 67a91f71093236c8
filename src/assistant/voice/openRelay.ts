import type { Lifetime } from '@/lib/createLifetime'
import { listen } from '@/lib/listen'
import { asRecord, isRecord, parseJson } from '@/lib/unknown'
import { createVoiceSessionError } from './createVoiceSessionError'
import { endTalkOnError } from './endTalkOnError'
import { VOICE_PROTOCOL, type VoiceTicket } from './readVoiceTicket'

/** What waits on a slow line would be heard too late. */
const MOST_WAITING_BYTES = 65_536
const LONGEST_EVENT = 524_288

const SOUND = { type: 'audio/pcm', rate: 24_000 }
/** It hears by itself when somebody has finished, and answers. Carrying anything out is not its business. */
const configurationFor = (model: string) => ({
  type: 'realtime',
  model,
  tools: [],
  tool_choice: 'none',
  audio: {
    input: {
      format: SOUND,
      turn_detection: { type: 'semantic_vad', create_response: true, interrupt_response: true },
    },
    output: { format: SOUND, voice: 'marin' },
  },
})

/** Whether all that is wanted is there; it may be among more. */
const agrees = (given: unknown, wanted: unknown): boolean =>
  isRecord(wanted)
    ? Object.entries(wanted).every(([name, value]) => agrees(asRecord(given)[name], value))
    : JSON.stringify(given) === JSON.stringify(wanted)

function readEvent(data: unknown) {
  const event = typeof data === 'string' && data.length <= LONGEST_EVENT ? asRecord(parseJson(data)) : {}
  if (typeof event.type !== 'string') throw createVoiceSessionError('PROTOCOL_FAILED')
  return event
}

type Event = Record<string, unknown>

/** The line to the other end of a talk, as soon as that has agreed to how the talk is to be. */
export async function openRelay(talk: Lifetime, { url, ticket, model }: VoiceTicket) {
  const socket = new WebSocket(url, [VOICE_PROTOCOL, `kivrel.voice.ticket.${ticket}`])
  talk.whenOver(() => socket.close(1000, 'session ended'))
  const configuration = configurationFor(model)
  let listener = (_event: Event) => {}

  function send(event: object) {
    const canSend = socket.readyState === WebSocket.OPEN && socket.bufferedAmount <= MOST_WAITING_BYTES
    if (!canSend) throw createVoiceSessionError('SEND_FAILED')
    socket.send(JSON.stringify(event))
  }
  function begin() {
    if (socket.protocol !== VOICE_PROTOCOL) throw createVoiceSessionError('PROTOCOL_FAILED')
    send({ type: 'session.update', session: { ...configuration, output_modalities: ['audio'] } })
  }
  function take(event: Event, agreed: () => void) {
    if (event.type === 'error') throw createVoiceSessionError('PROVIDER_FAILED')
    if (event.type !== 'session.updated') return listener(event)
    if (!agrees(event.session, configuration)) throw createVoiceSessionError('CONFIG_MISMATCH')
    agreed()
  }

  const agreement = new Promise<void>(agreed =>
    talk.run(() => {
      const disconnected = () => talk.end(createVoiceSessionError('DISCONNECTED'))
      listen(socket, 'open', endTalkOnError(talk, begin))
      listen(
        socket,
        'message',
        endTalkOnError(talk, ({ data }) => take(readEvent(data), agreed)),
      )
      listen(socket, 'close', disconnected)
      listen(socket, 'error', disconnected)
    }),
  )
  await talk.during(agreement)
  return {
    /** Throws what can't be sent at once. */
    send,
    onEvent: (hear: typeof listener) => void (listener = hear),
  }
}
