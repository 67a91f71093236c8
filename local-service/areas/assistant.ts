import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { answerTo } from '../assistant/answers'
import {
  changeSettings,
  consentRequired,
  forgetTurns,
  Preferences,
  purgeSettings,
  statusOf,
} from '../assistant/settings'
import { Refusal } from '../refusal'
import type { Service } from '../service'
import { hours } from '../demo'
import type { User } from '../state'

const uuid = v.pipe(v.string(), v.uuid())
const Question = v.object({
  requestId: v.pipe(v.string(), v.regex(/^[\w-]{16,80}$/)),
  text: v.pipe(v.string(), v.minLength(1), v.maxLength(4000)),
  clientContext: v.object({ locale: v.picklist(['ru', 'en']), currentScreen: v.string() }),
  caseReference: v.optional(v.object({ id: uuid, version: v.number(), consentConfirmed: v.literal(true) })),
  imageId: v.optional(uuid),
})
const Acknowledgement = v.strictObject({ reservationId: uuid, deliveryAttemptId: uuid })

const thinkingMs = 1000

/** Questions to the assistant and what people allow it. It answers by the words in a question, without any model. */
export function assistant({ route, state, isDemonstration }: Service) {
  const status = (user: User) => ({ assistant: statusOf(state, user) })
  const turnsOf = (user: User) => [...state.assistantTurns.values()].filter(turn => turn.user_id === user.id)

  route('GET', '/assistant/status', ({ user }) => status(user))

  route('PUT', '/assistant/preferences', Preferences, ({ user, input, headers }) => {
    changeSettings(state, user, input, headers['if-match'])
    return status(user)
  })

  route('DELETE', '/assistant/preferences', ({ user }) => {
    purgeSettings(state, user)
    return status(user)
  })

  route(
    'POST',
    '/assistant/turn',
    Question,
    ({ user, input }) => {
      const { authorized } = statusOf(state, user)
      if (!authorized.assistantEnabled) throw consentRequired()
      const { text, proposals = [] } = answerTo(input.text)
      const turn = {
        id: randomUUID(),
        user_id: user.id,
        request_id: input.requestId,
        attempt_id: randomUUID(),
        acknowledged: false,
        created_at: new Date().toISOString(),
        question: authorized.historyEnabled ? input.text : null,
        answer: authorized.historyEnabled ? text : null,
      }
      state.assistantTurns.set(turn.id, turn)
      const since = Date.now() - 24 * hours * 60_000
      const asked = turnsOf(user).filter(({ created_at }) => Date.parse(created_at) > since)
      return {
        assistant: {
          transportVersion: 'assistant-http-delivery.v1',
          reservationId: turn.id,
          deliveryAttemptId: turn.attempt_id,
          acknowledgementRequired: true,
          result: {
            text,
            proposals,
            finishReason: 'stop',
            quota: { remaining: state.config.assistantDailyLimit - asked.length },
          },
        },
      }
    },
    { beforeReply: async () => isDemonstration && new Promise(resolve => setTimeout(resolve, thinkingMs)) },
  )

  route('POST', '/assistant/delivery-acknowledgements', Acknowledgement, ({ user, input }) => {
    const turn = state.assistantTurns.get(input.reservationId)
    if (turn?.user_id !== user.id || turn.attempt_id !== input.deliveryAttemptId) {
      throw new Refusal(409, 'ASSISTANT_DELIVERY_ACK_INVALID', 'Такого ответа помощника нет')
    }
    const duplicate = turn.acknowledged
    turn.acknowledged = true
    return { assistant: { acknowledged: true, ...input, duplicate } }
  })

  route('GET', '/assistant/conversation', ({ user }) => ({
    assistant: {
      turns: turnsOf(user).flatMap(({ id, question, answer }) =>
        question && answer ? [{ turnId: id, question, answer }] : [],
      ),
    },
  }))

  route('DELETE', '/assistant/conversation', ({ user }) => forgetTurns(state, user))
}
