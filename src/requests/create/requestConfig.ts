import * as v from 'valibot'
import { count, defineContract, lenient, numeric, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import type { Abortable } from '@/server/api/requestOptions'

const text = v.fallback(v.string(), '')

const RequestConfig = defineContract(
  'REQUEST_CONFIG_INVALID',
  object({
    success: v.literal(true),
    data: v.pipe(
      object({
        /** Roubles. */
        minAmount: v.pipe(numeric, v.minValue(100)),
        maxAmount: numeric,
        maxRequestsPerDay: lenient(count),
        requestsPaused: v.boolean(),
        /** In the order in which they are offered; the labels are Russian. */
        problemTypes: v.array(object({ value: text, label: text })),
      }),
      v.check(({ minAmount, maxAmount }) => minAmount <= maxAmount),
    ),
  }),
)

/** What the operators allow in new requests: the form for them needs all of it. */
export const fetchRequestConfig = async (options?: Abortable) =>
  RequestConfig.read(await apiService.getRequestConfig(options)).data
export type RequestConfig = Awaited<ReturnType<typeof fetchRequestConfig>>
