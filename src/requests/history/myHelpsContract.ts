import * as v from 'valibot'
import { defineContract, eitherCaseObject, object, uuid } from '@/lib/defineContract'
import { asRecord } from '@/lib/unknown'
import { hasConsistentRequester, strictRequestFields } from '../helpRequest'

const words = v.pipe(v.string(), v.trim(), v.nonEmpty())

const Help = v.pipe(
  eitherCaseObject({
    ...strictRequestFields,
    status: v.picklist(['accepted', 'in_progress', 'completed']),
    helper_id: uuid,
    problem_type: words,
  }),
  v.check(help => hasConsistentRequester(help)),
)
/** A help that somebody gives or has given. */
export type MyHelp = v.InferOutput<typeof Help>

/** One that came to nothing isn't shown, so there is less to know about it. */
const GivenUp = eitherCaseObject({
  id: uuid,
  helper_id: uuid,
  status: v.picklist(['active', 'pending_acceptance', 'cancelled', 'expired']),
})

const MyHelps = defineContract(
  'MY_HELPS_CONTRACT_INVALID',
  v.pipe(
    object({
      success: v.literal(true),
      currentUserId: uuid,
      data: v.array(
        eitherCaseObject({ id: uuid, status: v.literal('accepted'), helpRequest: v.union([Help, GivenUp]) }),
      ),
    }),
    v.check(({ data, currentUserId }) =>
      data.every(({ helpRequest }) => helpRequest.helper_id === currentUserId),
    ),
    v.transform(({ data }) =>
      data.map(({ helpRequest }) => helpRequest).filter(request => 'user_id' in request),
    ),
  ),
)

/** What somebody was chosen for, as long as it is under way or done. One broken row makes the whole list worthless. */
export const parseMyHelps = (reply: unknown, currentUserId: string): MyHelp[] =>
  MyHelps.read({ ...asRecord(reply), currentUserId })
