import * as v from 'valibot'
import { adminProfile } from '../../access/adminSession'
import { adminRequest } from '../../frame/adminRequest'
import { createAttempts } from '../../frame/createAttempts'

const Cleaning = v.object({
  path: v.string(),
  body: v.record(v.string(), v.union([v.string(), v.number()])),
})

/** A repeated attempt learns what the first one has removed. */
const attempts = createAttempts('adminLogCleanings', Cleaning)

/** Large logs take longer than other requests. */
const LIMIT_SECONDS = 60

/** Has old lines removed; gives what `read` finds in the reply. */
export const cleanLogs = <Result>(
  path: string,
  body: Record<string, string | number>,
  read: (reply: unknown) => Result,
): Promise<Result> =>
  attempts.send({ path, body }, adminProfile.value!.id, async ({ key }) =>
    read(await adminRequest(path, { method: 'POST', body, key, seconds: LIMIT_SECONDS })),
  )
