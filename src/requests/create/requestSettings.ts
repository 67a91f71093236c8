import * as v from 'valibot'
import { defineContract, numeric, object } from '@/lib/defineContract'

const name = v.pipe(v.string(), v.nonEmpty())

const Settings = defineContract(
  'REQUEST_SETTINGS_INVALID',
  object({
    success: v.literal(true),
    data: v.pipe(
      object({
        /** Roubles. */
        minAmount: v.pipe(numeric, v.minValue(100)),
        maxAmount: numeric,
        maxRequestsPerDay: v.pipe(numeric, v.integer(), v.minValue(1)),
        requestsPaused: v.boolean(),
        /** In the order in which they are offered; the labels are Russian. */
        problemTypes: v.pipe(v.array(object({ value: name, label: name, icon: v.string() })), v.minLength(1)),
      }),
      v.check(({ minAmount, maxAmount }) => minAmount <= maxAmount),
    ),
  }),
)

/** What the operators allow in new requests: taken as a whole or not at all. */
export const readRequestSettings = (reply: unknown) => Settings.read(reply).data
export type RequestSettings = ReturnType<typeof readRequestSettings>
