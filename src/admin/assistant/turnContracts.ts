/*
 * Checks replies of the service and records of the device against strict schemas, so that
 * turnClient works only with data of a known shape. Replies must name the question they were asked
 * about, and an answer taken from one becomes the delivery of a stored record. Records are checked
 * again when they are read back, including how their key, times, state and delivery fit together.
 * A misfit in a reply and one in a record carry different error codes.
 */
import * as v from 'valibot'
import { defineContract, lenientList, uuid4, wholeNumber } from '@/lib/defineContract'
import { SUPPORTED_LOCALES } from '@/lib/texts'
import { DESIGN_IDS } from './designs'

/* What the service says of a question, and what this device remembers of it. */

const RESPONSE_INVALID = 'ADMIN_ASSISTANT_RESPONSE_INVALID'

/**
 * Shared by the reply and the stored record, so a stricter rule here also makes answers that are
 * already kept unreadable. The client compares two deliveries as JSON text, where the order of
 * keys counts; both schemas therefore put requestId before these fields.
 */
const answer = {
  deliveryId: uuid4,
  publishClaimId: uuid4,
  result: v.strictObject({
    text: v.pipe(v.string(), v.regex(/\S/), v.maxLength(4000)),
    finishReason: v.literal('stop'),
  }),
}

/** The answer to exactly this question. */
export const parseAdminAssistantTurn = (reply: unknown, requestId: string): AdminAssistantDelivery => {
  // The two fields taken out here have no place in the stored delivery, whose strict schema would
  // refuse the record when it is read back.
  const {
    transportVersion: _version,
    acknowledgementRequired: _required,
    ...delivery
  } = defineContract(
    RESPONSE_INVALID,
    v.strictObject({
      success: v.literal(true),
      surface: v.literal('admin'),
      assistant: v.strictObject({
        transportVersion: v.literal('admin-assistant-http-delivery.v1'),
        requestId: v.literal(requestId),
        ...answer,
        acknowledgementRequired: v.literal(true),
      }),
    }),
  ).read(reply).assistant
  return delivery
}

/** Where the service is with a question. */
export const parseTurnStatus = (reply: unknown, requestId: string) =>
  defineContract(
    RESPONSE_INVALID,
    v.strictObject({
      success: v.literal(true),
      surface: v.literal('admin'),
      requestId: v.literal(requestId),
      status: v.picklist([
        'not_found',
        'denied',
        'admitted',
        'provider_exposed',
        'provider_unknown',
        'provider_withheld',
        'provider_failed',
        'provider_rejected',
        'unavailable',
        'ready',
        'publishing',
        'delivery_unknown',
        'delivered',
        'expired',
      ]),
    }),
  ).read(reply).status

/** The service knows that this answer has arrived. */
export const assertDeliveryAcknowledged = (
  reply: unknown,
  { requestId, deliveryId }: AdminAssistantDelivery,
) =>
  defineContract(
    RESPONSE_INVALID,
    v.strictObject({
      success: v.literal(true),
      surface: v.literal('admin'),
      requestId: v.literal(requestId),
      deliveryId: v.literal(deliveryId),
      acknowledged: v.literal(true),
    }),
  ).read(reply)

/**
 * That is 86,400,000 ms. Records must span exactly this time, so another value makes those already
 * stored invalid.
 */
export const TURN_LIFE_MS = 24 * 60 * 60_000

/**
 * The owner is part of the key, so administrators who share a device don't meet in one record.
 * Turn works the key out again and compares, which ties stored records to this format.
 */
export const turnStorageKey = ({ ownerAdminId, requestId }: { ownerAdminId: string; requestId: string }) =>
  `admin-assistant-turn.v1:${ownerAdminId}:${requestId}`

/**
 * A record without an answer can only be pending, and an answer must belong to the record's own
 * question. A createdAt ahead of the device's clock is refused, as it is after the clock has been
 * set back.
 */
const Turn = v.pipe(
  v.strictObject({
    schemaVersion: v.literal(1),
    storageKey: v.string(),
    ownerAdminId: v.string(),
    requestId: uuid4,
    designId: v.picklist(DESIGN_IDS),
    responseLocale: v.picklist(SUPPORTED_LOCALES),
    createdAt: wholeNumber,
    expiresAt: wholeNumber,
    /** Asked; answered; and the service knows that the answer has arrived. */
    state: v.picklist(['pending', 'stored', 'acknowledged']),
    delivery: v.nullable(v.strictObject({ requestId: v.string(), ...answer })),
  }),
  v.check(turn => turn.storageKey === turnStorageKey(turn)),
  v.check(({ createdAt, expiresAt }) => createdAt <= Date.now() && expiresAt === createdAt + TURN_LIFE_MS),
  v.check(({ requestId, state, delivery }) =>
    delivery ? delivery.requestId === requestId : state === 'pending',
  ),
)
export type AdminAssistantTurn = v.InferOutput<typeof Turn>
export type AdminAssistantDelivery = NonNullable<AdminAssistantTurn['delivery']>

const LOCAL_RECORD_INVALID = 'ADMIN_ASSISTANT_LOCAL_RECORD_INVALID'
/**
 * Throws on a record that doesn't fit, so a change to it stops before a new version is made.
 */
export const parseStoredTurn = defineContract(LOCAL_RECORD_INVALID, Turn).read
/** Those that can be read. */
export const parseStoredTurns = defineContract(LOCAL_RECORD_INVALID, lenientList(Turn)).read
