import * as v from 'valibot'
import { defineContract, lenient, lenientList, object, webAddress } from '@/lib/defineContract'

/** Whether MAX reports to the service what happens in the channel. */
export const MaxStatusContract = defineContract(
  'ADMIN_MAX_STATUS_INVALID',
  object({
    data: object({
      webhookSecretConfigured: v.fallback(v.boolean(), false),
      subscriptions: lenient(v.array(v.unknown())),
    }),
  }),
)

/** Milliseconds since the epoch, or a text. */
const moment = v.pipe(
  v.union([v.number(), v.string()]),
  v.transform(value => new Date(value)),
  v.date(),
  v.transform(date => date.toISOString()),
)

export const MaxMessagesContract = defineContract(
  'ADMIN_MAX_MESSAGES_INVALID',
  object({
    data: lenientList(
      object({
        messageId: lenient(v.union([v.string(), v.number()])),
        text: lenient(v.string()),
        timestamp: lenient(moment),
        views: lenient(v.number()),
        url: lenient(webAddress),
      }),
    ),
  }),
)
export type MaxMessage = ReturnType<typeof MaxMessagesContract.read>['data'][number]
