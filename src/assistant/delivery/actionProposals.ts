import * as v from 'valibot'
import { uuid } from '@/lib/defineContract'
import { withoutMarks } from '../answers/parseAssistantAnswer'
import { parseCreateDraftProposal } from '../assistantRequestDraftCore'
import type { AssistantActionProposal } from './deliveryEnvelope'

/** The screens that the assistant may open, by the names of their routes. */
export const ASSISTANT_ALLOWED_SCREENS = [
  'map',
  'dashboard',
  'my-requests',
  'my-helps',
  'leaderboard',
  'my-responses',
  'my-chats',
  'profile',
  'friends',
  'city-chats',
  'messages',
  'favorites',
  'notifications',
  'legal',
] as const

export const ASSISTANT_EMERGENCY_NUMBERS = {
  emergency: '112',
  fire: '101',
  police: '102',
  ambulance: '103',
  gas: '104',
} as const
export type EmergencyService = keyof typeof ASSISTANT_EMERGENCY_NUMBERS

const filled = (most: number) => v.pipe(v.string(), v.maxLength(most), v.regex(/\S/))
const personName = filled(40)

/** Reads the steps of one kind. What doesn't fit exactly can't be carried out: null. */
function proposalOf<Input, Accepted>(
  head: Pick<AssistantActionProposal, 'id' | 'risk'> & Partial<AssistantActionProposal>,
  input: v.GenericSchema<Input, Accepted>,
) {
  const fits = Object.entries({ ownership: 'client-owned', ...head })
  return (proposal: AssistantActionProposal): Accepted | null => {
    if (fits.some(([name, value]) => proposal[name as keyof typeof proposal] !== value)) return null
    const { success, output } = v.safeParse(input, proposal.input)
    return success ? output : null
  }
}

export const readOpenScreenProposal = proposalOf(
  { id: 'ui.open_screen', risk: 'R0' },
  v.pipe(
    v.object({ route: v.picklist(ASSISTANT_ALLOWED_SCREENS) }),
    v.transform(({ route }) => route),
  ),
)
export const readRouteProposal = proposalOf(
  { id: 'navigation.start', risk: 'R2' },
  v.object({ destination: v.pipe(v.string(), v.trim(), v.minLength(2), v.maxLength(240)) }),
)
export const readCallProposal = proposalOf(
  { id: 'call.start', risk: 'R3', confirmation: 'full-review' },
  v.object({ userId: uuid, name: personName, video: v.boolean() }),
)
export const readMessageProposal = proposalOf(
  { id: 'chat.send_message', risk: 'R3', confirmation: 'full-review' },
  v.object({
    userId: uuid,
    name: personName,
    chatId: v.nullable(uuid),
    text: v.pipe(v.string(), v.transform(withoutMarks), filled(1000)),
  }),
)
export const readEmergencyCallProposal = proposalOf(
  { id: 'phone.emergency_call', risk: 'R2', confirmation: 'visual' },
  v.variant(
    'service',
    Object.entries(ASSISTANT_EMERGENCY_NUMBERS).map(([service, number]) =>
      v.object({ service: v.literal(service as EmergencyService), number: v.literal(number) }),
    ),
  ),
)

/** In the order in which they are tried. */
const READERS = {
  screen: readOpenScreenProposal,
  route: readRouteProposal,
  call: readCallProposal,
  message: readMessageProposal,
  emergency: readEmergencyCallProposal,
  draft: parseCreateDraftProposal,
}

/** A step that can be carried out, once somebody has pressed its button. */
export type AssistantAction = {
  [Kind in keyof typeof READERS]: { kind: Kind; what: NonNullable<ReturnType<(typeof READERS)[Kind]>> }
}[keyof typeof READERS]

/** The step that a proposal offers; null for one that this application doesn't know. */
export function readAction(proposal: AssistantActionProposal): AssistantAction | null {
  for (const [kind, read] of Object.entries(READERS)) {
    const what = read(proposal)
    if (what) return { kind, what } as AssistantAction
  }
  return null
}
