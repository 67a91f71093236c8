/*
 * Answers administrators from ready-made writers and follows each answer until its receipt is
 * confirmed. A POST computes the text at once, stores it as a turn under the client's requestId in
 * state.adminTurns and passes it to send, which leaves the next status to a callback on the
 * closing of the reply. A client that missed the reply finds the turn "ready" and resumes it; one
 * that got it acknowledges with the two ids from the reply, which makes the turn "delivered". The
 * routes for an existing turn go through find, so ownership and permission are checked anew on
 * each call.
 */
import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import * as v from 'valibot'
import { CONTEXT_PATHS, DESIGN_IDS, DESIGNS, type DesignId } from '../../src/admin/assistant/designs'
import { alreadyDone, forbidden, notFound, wrongState } from '../refusal'
import { isAllowed } from '../routes'
import type { Service } from '../service'
import type { AdminAccount } from './access/administrator'
import { answers, counters } from './assistantAnswers'

/** What an administrator has asked the assistant, and its answer. */
export interface AdminTurn {
  /** As the client has named it. */
  id: string
  admin_id: string
  design: DesignId
  delivery_id: string
  publish_claim_id: string
  text: string
  /** "ready": nobody has got the answer yet. "delivery_unknown": it was sent, and nobody has confirmed it. */
  status: 'admitted' | 'ready' | 'delivery_unknown' | 'delivered'
}

const uuid = v.pipe(v.string(), v.uuid())
const Admission = v.strictObject({
  schema: v.literal('kivrel-admin-assistant-admission-v1'),
  requestId: uuid,
  designId: v.picklist(DESIGN_IDS),
  responseLocale: v.picklist(['ru', 'en']),
})
const Acknowledgement = v.strictObject({ deliveryId: uuid, publishClaimId: uuid })

const surface = 'admin'
const thinkingMs = 2000

const mayUse = (admin: AdminAccount, id: DesignId) => isAllowed(admin, DESIGNS[id].requiredPermission)

/** Summaries and drafts that the assistant writes for administrators. */
export function adminAssistant({ admin, state, isDemonstration }: Service) {
  const operators = admin()
  const path = '/admin/assistant'

  operators('GET', `${path}/design`, ({ admin }) => {
    const designs = DESIGN_IDS.filter(id => mayUse(admin, id)).map(id => ({
      id,
      ...DESIGNS[id],
      implementationState: answers[id] ? 'ready' : 'planned',
    }))
    // One permitted design with a writer is enough for the capability. If all permitted designs
    // are still "planned", they are listed but the capabilities stay empty.
    const isReady = designs.some(({ id }) => answers[id])
    return { surface, capabilities: isReady ? ['admin.assistant.generate'] : [], designs }
  })

  operators('GET', `${path}/context/:name`, ({ admin, params }) => {
    const design = Object.values(DESIGNS).find(design => CONTEXT_PATHS[design.contextOwner] === params.name)
    const count = design && counters[design.contextOwner]
    // counters is partial, so a known context without a counter gets the same reply as an unknown
    // name, and gets it before the permission is looked at.
    if (!count) throw notFound()
    if (!isAllowed(admin, design.requiredPermission)) throw forbidden()
    const { contextOwner } = design
    return {
      context: { schemaVersion: 1, contextOwner, dataPolicy: 'aggregate-counts-only', ...count(state) },
    }
  })

  /** The administrator's own question, as long as they have the right to it. */
  function find(admin: AdminAccount, id: string | undefined) {
    // A missing turn and somebody else's turn both give undefined, so the status route says
    // "not_found" for either. A lost permission throws instead.
    const turn = state.adminTurns.get(id ?? '')
    if (turn?.admin_id !== admin.id) return
    if (!mayUse(admin, turn.design)) throw forbidden()
    return turn
  }

  /** Whoever has not waited for the answer can fetch it later. */
  function send(turn: AdminTurn, onceClosed: (tell: (isOut: boolean) => void) => void) {
    turn.status = 'admitted'
    onceClosed(isOut => {
      // An acknowledgement can arrive before the reply closes. The turn is then already
      // "delivered", and this check keeps the callback from setting it back.
      if (turn.status === 'admitted') turn.status = isOut ? 'delivery_unknown' : 'ready'
    })
    return {
      surface,
      assistant: {
        transportVersion: 'admin-assistant-http-delivery.v1',
        requestId: turn.id,
        deliveryId: turn.delivery_id,
        publishClaimId: turn.publish_claim_id,
        acknowledgementRequired: true,
        result: { text: turn.text, finishReason: 'stop' },
      },
    }
  }

  operators(
    'POST',
    `${path}/turn`,
    Admission,
    ({ admin, input: { requestId, designId, responseLocale }, onceClosed }) => {
      const write = answers[designId]
      if (!mayUse(admin, designId)) throw forbidden()
      if (!write) throw wrongState()
      // The ids of all administrators share one map, so an id counts once overall. Without this
      // check a repeated POST would replace the turn and its delivery ids, and the first reply
      // could no longer be acknowledged.
      if (state.adminTurns.has(requestId)) throw alreadyDone()
      const turn: AdminTurn = {
        id: requestId,
        admin_id: admin.id,
        design: designId,
        delivery_id: randomUUID(),
        publish_claim_id: randomUUID(),
        text: write(state)[responseLocale].join('\n'),
        status: 'admitted',
      }
      state.adminTurns.set(requestId, turn)
      return send(turn, onceClosed)
    },
    { beforeReply: async () => isDemonstration && sleep(thinkingMs) },
  )

  operators('GET', `${path}/turn/:id`, ({ admin, params }) => ({
    surface,
    requestId: params.id,
    status: find(admin, params.id)?.status ?? 'not_found',
  }))

  operators('POST', `${path}/turn/:id/resume`, ({ admin, params, onceClosed }) => {
    const turn = find(admin, params.id)
    // send makes the turn "admitted" again, so a second resume is refused while the first is under
    // way. A "delivery_unknown" turn can only be acknowledged, not sent again.
    if (turn?.status !== 'ready') throw wrongState()
    return send(turn, onceClosed)
  })

  operators('POST', `${path}/turn/:id/ack`, Acknowledgement, ({ admin, params, input }) => {
    const turn = find(admin, params.id)
    const { deliveryId, publishClaimId } = input
    // For a missing turn the left side is undefined, which differs from the uuid that the schema
    // demands, so this covers that case too. Repeating a correct acknowledgement succeeds again.
    if (turn?.delivery_id !== deliveryId || turn.publish_claim_id !== publishClaimId) throw wrongState()
    turn.status = 'delivered'
    return { surface, requestId: turn.id, deliveryId, acknowledged: true }
  })
}
