import { generateUuidV4 } from '@/lib/generateUuidV4'

export const step = (id: string, input: unknown, changes: object = {}) => ({
  id,
  input,
  risk: 'R3',
  confirmation: 'full-review',
  ownership: 'client-owned',
  executable: false,
  ...changes,
})

/** An answer as the service sends it, with members of the result changed. */
export const testEnvelope = (result: object = {}, delivery: object = {}) => ({
  success: true,
  assistant: {
    transportVersion: 'assistant-http-delivery.v1',
    reservationId: generateUuidV4(),
    deliveryAttemptId: generateUuidV4(),
    acknowledgementRequired: true,
    result: {
      text: 'Проверьте **клеммы**.',
      proposals: [],
      finishReason: 'stop',
      quota: { remaining: 29 },
      ...result,
    },
    ...delivery,
  },
})

/** Lists in lists: `levels` of them below the outermost. */
export const nestedLists = (levels: number): unknown => (levels ? [nestedLists(levels - 1)] : [])
