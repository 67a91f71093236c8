/*
 * Registers the assistant's HTTP routes on the given service. Handlers hold little logic:
 * settings, questions and history go to the neighbouring modules, and what lasts is kept in the
 * shared `state`. A question is answered with the ids of its turn, and the client sends both back
 * to the acknowledgement route, which marks that same turn as delivered.
 */
import * as v from 'valibot'
import { randomUUID } from 'node:crypto'
import type { Service } from '../service'
import type { User } from '../state'
import { receive, type FileRule } from '../uploads'
import { ask } from './ask'
import { refusal } from './refusals'
import { changeSettings, Preferences, purgeSettings, statusOf } from './settings'
import { forgetTurns, turnsOf } from './turn'

const uuid = v.pipe(v.string(), v.uuid())
const Acknowledgement = v.strictObject({ reservationId: uuid, deliveryAttemptId: uuid })

const photo: FileRule = {
  megabytes: 8,
  accepts: ({ type }) => ['image/jpeg', 'image/png', 'image/webp'].includes(type),
  types: 'Подходят только фотографии JPEG, PNG и WebP',
}

const thinkingMs = 1000

/** Questions to the assistant and what people allow it. It answers by the words in a question, without any model. */
export function assistant({ route, state, isDemonstration, relay }: Service) {
  const status = (user: User) => ({ assistant: statusOf(state, user) })

  route('GET', '/assistant/status', ({ user }) => status(user))

  route('PUT', '/assistant/preferences', Preferences, ({ user, input, headers }) => {
    // The status is built after the change, so the reply shows the settings as they now stand.
    changeSettings(state, user, input, headers['if-match'])
    return status(user)
  })

  route('DELETE', '/assistant/preferences', ({ user }) => {
    purgeSettings(state, user)
    return status(user)
  })

  // The pause of `thinkingMs` applies to demonstrations only; otherwise `beforeReply` resolves at
  // once with `false`.
  route(
    'POST',
    '/assistant/turn',
    ({ user, input }) => {
      const { turn, answer } = ask(state, user, input)
      return {
        assistant: {
          transportVersion: 'assistant-http-delivery.v1',
          reservationId: turn.id,
          deliveryAttemptId: turn.attempt_id,
          acknowledgementRequired: true,
          result: answer,
        },
      }
    },
    { beforeReply: async () => isDemonstration && new Promise(resolve => setTimeout(resolve, thinkingMs)) },
  )

  route('POST', '/assistant/delivery-acknowledgements', ({ user, input }) => {
    const { success, output: about } = v.safeParse(Acknowledgement, input)
    if (!success) throw refusal('ASSISTANT_HTTP_DELIVERY_REQUEST_INVALID')
    const turn = state.assistantTurns.get(about.reservationId)
    // A turn that doesn't exist gives `undefined` here, so it is refused with the same code as
    // somebody else's turn or a wrong attempt.
    if (turn?.user_id !== user.id || turn.attempt_id !== about.deliveryAttemptId) {
      throw refusal('ASSISTANT_DELIVERY_ACK_INVALID')
    }
    // Read before the flag is set: the first acknowledgement replies `duplicate: false`, a repeat
    // `true`, and both succeed.
    const duplicate = turn.acknowledged
    turn.acknowledged = true
    return { assistant: { acknowledged: true, ...about, duplicate } }
  })

  route('POST', '/assistant/images', ({ user, files }) => {
    receive(files, 'image', photo)
    const imageId = randomUUID()
    // Only the owner is kept under the new id, not the picture's bytes.
    state.assistantImages.set(imageId, { user_id: user.id })
    return { assistant: { image: { imageId } } }
  })

  route('POST', '/assistant/voice/session', ({ user, session, headers }) => ({
    session: relay.admit({ user, session }, String(headers.origin)),
  }))

  // Turns without a question or an answer are left out, as `flatMap` dissolves the empty array.
  route('GET', '/assistant/conversation', ({ user }) => ({
    assistant: {
      turns: turnsOf(state, user).flatMap(({ id, question, answer }) =>
        question && answer ? [{ turnId: id, question, answer }] : [],
      ),
    },
  }))

  route('DELETE', '/assistant/conversation', ({ user }) => forgetTurns(state, user))
}
