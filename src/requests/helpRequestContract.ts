import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, lenientList, object, trimmedText, uuid, wholeNumber } from '@/lib/defineContract'
import { envelopeOf, readReplyContent, readReplyList } from '@/server/api/replies'
import { personName } from '@/server/person'
import { hasConsistentRequester, HelpRequest, PROBLEM_TYPES } from './helpRequest'

const One = defineContract('HELP_REQUEST_CONTRACT_INVALID', HelpRequest)
export const readHelpRequest = (reply: unknown): HelpRequest => One.read(readReplyContent(reply))

const Many = defineContract('HELP_REQUESTS_CONTRACT_INVALID', lenientList(HelpRequest))
/** A list of requests, without those that can't be told apart. */
export const readHelpRequests = (reply: unknown): HelpRequest[] => Many.read(readReplyList(reply))

/** The most rows that a short list of open requests holds, and what its loader asks for. */
export const ACTIVE_HELP_REQUEST_LIMIT = 100

const TIMESTAMP =
  /^(\d{4}-(?:0[1-9]|1[0-2])-(?:0[1-9]|[12]\d|3[01]))T(?:[01]\d|2[0-3])(?::[0-5]\d){2}(?:\.\d{1,3})?(?:Z|[+-]\d{2}:\d{2})$/

/** Also a real day: there is no 30 February. */
function isTimestamp(text: string): boolean {
  const day = TIMESTAMP.exec(text)?.[1]
  return Boolean(day) && !isNaN(Date.parse(text)) && new Date(day!).toISOString().startsWith(day!)
}

function isReward(amount: number | string): boolean {
  if (typeof amount === 'string' && !/^\d+(\.\d{1,2})?$/.test(amount)) return false
  const cents = Number(amount) * 100
  return cents >= 10_000 && cents <= 10_000_000 && Math.abs(cents - Math.round(cents)) <= 1e-7
}

const ActiveRequest = v.pipe(
  object({
    status: v.literal('active'),
    id: uuid,
    user_id: uuid,
    problem_type: v.picklist(PROBLEM_TYPES),
    description: trimmedText,
    responses_count: v.nullable(wholeNumber),
    user: object({ id: uuid, full_name: personName }),
    amount: v.pipe(v.union([v.number(), v.string()]), v.check(isReward), v.transform(Number)),
    created_at: v.pipe(v.string(), v.check(isTimestamp)),
  }),
  v.forward(
    v.check(request => hasConsistentRequester(request)),
    ['user'],
  ),
)
/** An open request as lists show it. */
export type ActiveRequestCard = v.InferOutput<typeof ActiveRequest>

const INVALID = 'ACTIVE_HELP_REQUESTS_CONTRACT_INVALID'
const say = (fault: string) => `Invalid active request ${fault}`

const faults: Record<string, string> = {
  status: 'row',
  id: 'identity',
  user_id: 'identity',
  amount: 'amount',
  created_at: 'created date',
}
/** What is wrong, by the field in which it shows, such as "data.0.amount". */
function nameFault(path: string | null): string {
  const [, row, ...fields] = path?.split('.') ?? []
  if (!row) return 'list'
  return faults[fields.at(-1) ?? 'status'] ?? 'card fields'
}

const ActiveRequests = defineContract(
  INVALID,
  object({
    success: v.literal(true),
    data: v.pipe(v.array(ActiveRequest), v.maxLength(ACTIVE_HELP_REQUEST_LIMIT)),
    count: wholeNumber,
  }),
  path => say(nameFault(path)),
)

/** Takes a list of open requests only as a whole. */
export function parseActiveHelpRequests(reply: unknown): ActiveRequestCard[] {
  const cards = ActiveRequests.read(envelopeOf(reply)).data
  const isTwice = new Set(cards.map(({ id }) => id)).size < cards.length
  if (isTwice) throw codedError(INVALID, say('duplicate identity'))
  return cards
}
