import * as v from 'valibot'
import { adminProfile } from '../../access/adminSession'
import { isUnclear } from '../../frame/adminFailures'
import { createAttempts } from '../../frame/createAttempts'

const Republication = v.object({ article: v.number(), channel: v.string() })
const attempts = createAttempts('adminRepublications', Republication)

/** A channel posts whatever it is sent by force: with the key of an attempt whose outcome nobody knows it gets no other. */
export async function sendOnce<Reply>(
  republication: v.InferOutput<typeof Republication>,
  newKey: string,
  send: (key: string) => Promise<Reply>,
): Promise<Reply> {
  const attempt = attempts.at(republication, adminProfile.value!.id, newKey)
  // Noted before it goes out: the page may end before the reply comes.
  attempts.keep({ ...attempt, isOpen: true })
  try {
    const reply = await send(attempt.key)
    attempts.forget(attempt)
    return reply
  } catch (failure) {
    if (!isUnclear(failure) && !attempt.isOpen) attempts.forget(attempt)
    throw failure
  }
}
