import * as v from 'valibot'
import { defineContract, object, time } from '@/lib/defineContract'
import { mergedFields } from '@/server/api/replies'
import { resolveRealtimeSocketUrl } from '@/server/live/socketAddress'
import { settings } from '@/settings'

export const VOICE_PROTOCOL = 'kivrel.voice.v1'
const LONGEST_MS = 90_000

const relayAddress = () => new URL('/v1/realtime', settings.voiceRelay || resolveRealtimeSocketUrl()).href

const Ticket = defineContract(
  'ASSISTANT_VOICE_SESSION_TICKET_INVALID',
  object({
    success: v.literal(true),
    session: object({
      /** What is said goes nowhere else. */
      url: v.pipe(
        v.string(),
        v.check(url => url === relayAddress()),
      ),
      protocol: v.literal(VOICE_PROTOCOL),
      ticket: v.pipe(v.string(), v.maxLength(2048), v.regex(/^[\w-]+\.[\w-]+$/)),
      model: v.pipe(v.string(), v.regex(/^gpt-realtime[A-Za-z\d.-]{0,48}$/)),
      maxSeconds: v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(3600)),
      expiresAt: v.pipe(
        time,
        v.check(text => {
          const leftMs = Date.parse(text) - Date.now()
          return leftMs > 0 && leftMs <= LONGEST_MS
        }),
      ),
    }),
  }),
)

/** The right to one talk, as the service gives it. */
export const readVoiceTicket = (reply: unknown) => Ticket.read(mergedFields(reply)).session
export type VoiceTicket = ReturnType<typeof readVoiceTicket>
