import * as v from 'valibot'
import type { ClientEventName } from '../src/server/live/events'
import { callEffects } from './calls/calls'
import { chatEffects } from './chat/live'
import { latitude, longitude } from './fields'
import { isBlocked } from './friends/friendships'
import type { Caller, LiveSocket } from './live'
import { SentPosition, takePosition } from './map/positions'
import { find, forbidden, refused, Refusal } from './refusal'
import { check } from './routes'
import type { Service } from './service'

const Watched = v.object({ helperId: v.string() })
const RequestPosition = v.object({ ...SentPosition.entries, requestId: v.string() })
const Viewport = v.object({ north: latitude, south: latitude, east: longitude, west: longitude })

/** What a message does gives further members of its acknowledgement; a Refusal makes that a failure with its code. */
type Effects = Record<ClientEventName, (sent: unknown) => object | void>

/** What the client sends over the socket. */
export function socket(service: Service) {
  const { live, print } = service

  live.onConnection((socket, caller) => {
    for (const [event, effect] of Object.entries(effectsOf(service, socket, caller))) {
      socket.on(event, (...sent: unknown[]) => {
        const acknowledge =
          typeof sent.at(-1) === 'function' ? (sent.pop() as (reply: object) => void) : () => {}
        try {
          acknowledge({ success: true, ...effect(sent[0] ?? {}) })
        } catch (error) {
          if (!(error instanceof Refusal)) print(`Socket message ${event} failed: ${error}`)
          const { code, more } = error instanceof Refusal ? error : { code: 'INTERNAL_ERROR', more: {} }
          acknowledge({ success: false, code, ...more })
        }
      })
    }
  })
}

function effectsOf(service: Service, socket: LiveSocket, caller: Caller): Effects {
  const { state, live } = service
  const { user } = caller

  return {
    ...chatEffects(service, socket, caller),
    ...callEffects(service, caller),

    'map:join'(sent) {
      const { protocol, bounds } = sent as { protocol?: unknown; bounds?: unknown }
      if (protocol !== 2) throw refused('MAP_SUBSCRIPTION_UNSUPPORTED')
      const viewport = v.safeParse(Viewport, bounds)
      if (!viewport.success) throw refused('MAP_SUBSCRIPTION_INVALID')
      caller.bounds = viewport.output
    },
    'map:leave'() {
      delete caller.bounds
    },

    'location:update': sent => takePosition(service, user, sent),

    'helper:request_location_update'(sent) {
      const { requestId, latitude, longitude, timestamp, isSpoofed } = check(RequestPosition, sent)
      const request = find(state.requests, requestId)
      if (request.helper_id !== user.id) throw forbidden()
      if (isSpoofed) return
      live.to(request.user_id, 'request_helper:location', { requestId, latitude, longitude, timestamp })
    },

    'helper:start_watching'(sent) {
      const { helperId } = check(Watched, sent)
      const isReady = state.users.get(helperId)?.is_available_to_help ?? false
      const isVisible = isReady && !isBlocked(state, user.id, helperId)
      if (isVisible) caller.watched.add(helperId)
      const outcome = isVisible ? { success: true } : { success: false, code: 'HELPER_NOT_VISIBLE' }
      socket.emit('helper:watching_started', { helperId, ...outcome })
    },
    'helper:stop_watching': sent => void caller.watched.delete(check(Watched, sent).helperId),
  }
}
