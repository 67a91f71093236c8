import { codedError } from '@/lib/codedError'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { interfaceLocale } from '@/lib/texts'
import { withDeadline } from '@/lib/withDeadline'
import { replyOfEarlierSignIn, statusOf } from '@/server/api/requestErrors'
import {
  listAdminAssistantTurns,
  mutateAdminAssistantTurn,
  sweepExpiredAdminAssistantTurns,
} from '@/server/device/adminAssistantTurns'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { hasAdminPermission } from '../access/adminAccess'
import { readAdminSession, verifyAdminSession } from '../access/adminSession'
import { isUnclear } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { DESIGNS, type DesignId } from './designs'
import {
  assertDeliveryAcknowledged,
  parseAdminAssistantTurn,
  parseStoredTurn,
  parseStoredTurns,
  parseTurnStatus,
  TURN_LIFE_MS,
  turnStorageKey,
  type AdminAssistantDelivery,
  type AdminAssistantTurn,
} from './turnContracts'

/*
 * A question is entered on the device before it is sent, and its answer before the service hears that it has arrived. So
 * whatever gets lost in between, the answer is fetched later, and the model is never asked twice.
 */

/** For a question with all that belongs to it. */
const LIMIT_SECONDS = 125

export interface DeliveredAnswer {
  designId: DesignId
  text: string
  /** From then on nobody may read it any more, in milliseconds since 1970. */
  expiresAt: number
}

/** Asks for a summary or a draft. */
export const beginTurn = (designId: DesignId, signal: AbortSignal): Promise<DeliveredAnswer> =>
  operate(signal, async ({ ownerAdminId, enter, ask }) => {
    const requestId = generateUuidV4()
    const responseLocale = interfaceLocale.value
    const createdAt = Date.now()
    await sweepExpiredAdminAssistantTurns()
    const turn = await enter(requestId, () => ({
      schemaVersion: 1,
      storageKey: turnStorageKey({ ownerAdminId, requestId }),
      ownerAdminId,
      requestId,
      designId,
      responseLocale,
      createdAt,
      expiresAt: createdAt + TURN_LIFE_MS,
      state: 'pending',
      delivery: null,
    }))
    const schema = 'kivrel-admin-assistant-admission-v1'
    const reply = await ask('', { schema, requestId, designId, responseLocale }).catch(async failure => {
      // There is no answer to fetch: the question goes when the list is read next.
      if (isRefused(failure)) await enter(requestId, () => ({ ...turn, expiresAt: createdAt }))
      throw failure
    })
    return take({ enter, ask }, turn, reply)
  })

/** The service hasn't taken the question. A conflict may be its second copy: browsers repeat what a broken line swallows. */
const isRefused = (failure: unknown) => !isUnclear(failure) && statusOf(failure) !== 409

/** Fetches the answer to a question of before; null while the service has none. It never asks the model again. */
export const recoverTurn = (requestId: string, signal: AbortSignal): Promise<DeliveredAnswer | null> =>
  operate(signal, async ({ enter, ask }) => {
    const turn = await enter(requestId, stored => {
      if (!stored) throw codedError('ADMIN_ASSISTANT_LOCAL_REQUEST_MISSING')
      return stored
    })
    const status = parseTurnStatus(await ask(`/${requestId}`), requestId)
    const { delivery } = turn
    if (!delivery) {
      return status === 'ready' ? take({ enter, ask }, turn, await ask(`/${requestId}/resume`, {})) : null
    }
    const isOut = ['publishing', 'delivery_unknown', 'delivered'].includes(status)
    return isOut ? acknowledge({ enter, ask }, { ...turn, delivery }) : null
  })

/** What the administrator has asked in the last 24 hours, newest first. */
export async function readStoredTurns() {
  const session = readAdminSession()
  const turns = session ? parseStoredTurns(await listAdminAssistantTurns(session.profile.id)) : []
  return turns.sort((one, other) => other.createdAt - one.createdAt)
}

/** Keeps an answer, which is never replaced by another one. */
async function take(operation: Steps, turn: AdminAssistantTurn, reply: unknown): Promise<DeliveredAnswer> {
  const delivery = parseAdminAssistantTurn(reply, turn.requestId)
  const { state } = await operation.enter(turn.requestId, stored => {
    if (stored?.delivery && JSON.stringify(stored.delivery) !== JSON.stringify(delivery)) {
      throw codedError('ADMIN_ASSISTANT_LOCAL_DELIVERY_CONFLICT')
    }
    return { ...turn, delivery, state: stored?.state === 'acknowledged' ? 'acknowledged' : 'stored' }
  })
  return acknowledge(operation, { ...turn, state, delivery })
}

/** Tells the service that an answer has arrived, unless it knows that. */
async function acknowledge(
  { enter, ask }: Steps,
  turn: AdminAssistantTurn & { delivery: AdminAssistantDelivery },
): Promise<DeliveredAnswer> {
  const { requestId, designId, expiresAt, delivery } = turn
  if (turn.state !== 'acknowledged') {
    const { deliveryId, publishClaimId } = delivery
    assertDeliveryAcknowledged(await ask(`/${requestId}/ack`, { deliveryId, publishClaimId }), delivery)
    await enter(requestId, () => ({ ...turn, state: 'acknowledged' }))
  }
  return { designId, text: delivery.result.text, expiresAt }
}

interface Steps {
  /** Asks the service about a question; with a body it sends something. */
  ask(path: string, body?: object): Promise<unknown>
  /** Changes what this device remembers of a question, as long as the administrator has the right to it. */
  enter(
    requestId: string,
    decide: (stored: AdminAssistantTurn | null) => AdminAssistantTurn,
  ): Promise<AdminAssistantTurn>
}

/** All steps belong to one sign-in, and none is taken once nobody waits any more. */
const operate = <Result>(
  caller: AbortSignal,
  work: (operation: Steps & { ownerAdminId: string }) => Promise<Result>,
): Promise<Result> =>
  withDeadline(
    LIMIT_SECONDS * 1000,
    async signal => {
      const { token, profile } = await confirmedSession()
      const ownerAdminId = profile.id
      function current() {
        if (signal.aborted) throw signal.reason
        const session = readAdminSession()
        if (session?.token !== token) throw replyOfEarlierSignIn()
        return session
      }
      return work({
        ownerAdminId,
        async ask(path, body) {
          current()
          const method = body ? 'POST' : 'GET'
          return adminRequest(`/admin/assistant/turn${path}`, {
            method,
            body,
            signal,
            seconds: LIMIT_SECONDS,
          })
        },
        async enter(requestId, decide) {
          current()
          return mutateAdminAssistantTurn(turnStorageKey({ ownerAdminId, requestId }), stored => {
            const turn = decide(stored && parseStoredTurn(stored))
            const { requiredPermission } = DESIGNS[turn.designId]
            if (!hasAdminPermission(current().profile, requiredPermission)) throw createHttpError(403)
            return turn
          })
        },
      })
    },
    undefined,
    caller,
  )

/** The administrator with their rights of now. Where the service can't tell them, nothing is sent or kept. */
async function confirmedSession() {
  const check = await verifyAdminSession({ force: true })
  if (check.kind === 'stale') throw check.status ? createHttpError(check.status) : codedError('ERR_NETWORK')
  const session = readAdminSession()
  if (check.kind !== 'verified' || !session) throw replyOfEarlierSignIn()
  return session
}
