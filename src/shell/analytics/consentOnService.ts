import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { client } from '@/server/api/client'

/* The consent of an account, as the service keeps it. Each call says whether it is confirmed; none fails. */

const Consent = defineContract(
  'ANALYTICS_CONSENT_CONTRACT_INVALID',
  object({
    success: v.literal(true),
    data: object({ revision: wholeNumber, accepted: v.boolean() }),
  }),
)

export const grant = (run: Run, clientId: string | null) =>
  isConfirmed(run, async () => {
    const { revision } = await call(run, 'GET')
    return isNext(revision, await call(run, 'PUT', { revision, clientId, policyRevision: 1 }))
  })

/** Only for an account that has agreed before. */
export const renew = (run: Run) =>
  isConfirmed(run, async () => {
    const { revision, accepted } = await call(run, 'GET')
    return accepted && isNext(revision, await call(run, 'PATCH', { revision }))
  })

export const revoke = (run: Run) => isConfirmed(run, async () => !(await call(run, 'DELETE')).accepted)

const call = async ({ signal }: Run, method: string, data?: object) =>
  Consent.parse(await client.request({ url: '/analytics-consent', method, data, signal })).data

/** Nobody else has changed the consent meanwhile. */
const isNext = (before: number, { revision, accepted }: { revision: number; accepted: boolean }) =>
  accepted && revision === before + 1

async function isConfirmed(run: Run, work: () => Promise<boolean>): Promise<boolean> {
  try {
    return (await work()) && run.current
  } catch {
    return false
  }
}
