import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import { PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'
import { CONTEXT_PATHS, DESIGN_IDS, DESIGNS, type DesignId } from './designs'

/** Error code for invalid designs or counters; replies to a question have a code of their own. */
export const CONTRACT_INVALID = 'ADMIN_ASSISTANT_CONTRACT_INVALID'

const isAsKnown = (id: DesignId, sent: Record<string, string>) =>
  Object.entries(DESIGNS[id]).every(([name, value]) => sent[name] === value)

const Design = v.pipe(
  v.strictObject({
    id: v.picklist(DESIGN_IDS),
    kind: v.string(),
    requiredPermission: v.string(),
    contextOwner: v.string(),
    executionPolicy: v.string(),
    implementationState: v.picklist(['planned', 'ready']),
  }),
  v.check(({ id, ...sent }) => isAsKnown(id, sent)),
  v.transform(({ id, implementationState }) => ({ id, implementationState, ...DESIGNS[id] })),
  v.check(
    ({ implementationState, contextOwner }) =>
      implementationState === 'planned' || CONTEXT_PATHS[contextOwner] !== null,
  ),
)
export type AssistantDesign = v.InferOutput<typeof Design>

export const isDesignReady = ({ implementationState }: AssistantDesign) => implementationState === 'ready'

const Manifest = defineContract(
  CONTRACT_INVALID,
  v.pipe(
    v.strictObject({
      success: v.literal(true),
      surface: v.literal('admin'),
      capabilities: v.array(v.literal('admin.assistant.generate')),
      designs: v.array(Design),
    }),
    v.check(({ designs }) => new Set(designs.map(({ id }) => id)).size === designs.length),
    v.check(({ capabilities, designs }) => capabilities.length === Number(designs.some(isDesignReady))),
  ),
)
/** What the administrator may ask for, in the order of the service. */
export const parseDesigns = (reply: unknown): AssistantDesign[] => Manifest.read(reply).designs

/* The counters that an answer is made from. Nothing else of people's matters reaches the assistant. */

const counts = <const Name extends string>(...names: Name[]) =>
  v.strictObject(
    Object.fromEntries(names.map(name => [name, wholeNumber])) as Record<Name, typeof wholeNumber>,
  )

const sum = (group: Record<string, number>) => Object.values(group).reduce((total, count) => total + count, 0)

const common = <const Owner extends string>(contextOwner: Owner) => ({
  schemaVersion: v.literal(1),
  contextOwner: v.literal(contextOwner),
  dataPolicy: v.literal('aggregate-counts-only'),
})

const Context = v.variant('contextOwner', [
  v.pipe(
    v.strictObject({
      ...common('admin-dashboard'),
      totals: counts('users', 'activeUsers', 'requests', 'activeRequests', 'pendingReports', 'openSupport'),
    }),
    v.check(({ totals }) => totals.activeUsers <= totals.users && totals.activeRequests <= totals.requests),
  ),
  v.pipe(
    v.strictObject({
      ...common('admin-requests'),
      totals: counts('all', 'active'),
      byStatus: counts(...REQUEST_STATUSES),
      byType: counts(...PROBLEM_TYPES),
    }),
    v.check(
      ({ totals, byStatus, byType }) =>
        sum(byStatus) === totals.all && sum(byType) === totals.all && totals.active <= totals.all,
    ),
  ),
  v.pipe(
    v.strictObject({
      ...common('admin-reports'),
      totals: counts('all', 'pending'),
      byStatus: counts('pending', 'resolved', 'dismissed'),
    }),
    v.check(({ totals, byStatus }) => sum(byStatus) === totals.all && totals.pending === byStatus.pending),
  ),
  v.pipe(
    v.strictObject({
      ...common('support-ticket'),
      totals: counts('all', 'open', 'unassignedOpen', 'unreadForAdmin'),
      byStatus: counts('new', 'in_progress', 'waiting_user', 'resolved', 'closed'),
      openByCategory: counts('general', 'claim', 'suggestion', 'complaint'),
    }),
    v.check(
      ({ totals, byStatus, openByCategory }) =>
        sum(byStatus) === totals.all &&
        sum(openByCategory) === totals.open &&
        totals.open <= totals.all &&
        totals.unassignedOpen <= totals.open,
    ),
  ),
])

const Reply = defineContract(CONTRACT_INVALID, object({ success: v.literal(true), context: Context }))

export interface AssistantContext {
  contextOwner: string
  /** In the order in which they are shown. */
  groups: Record<string, Record<string, number>>
}

/** The counters of exactly this owner. */
export function parseContext(reply: unknown, owner: string): AssistantContext {
  const { contextOwner, schemaVersion: _version, dataPolicy: _policy, ...groups } = Reply.read(reply).context
  if (contextOwner !== owner) throw codedError(CONTRACT_INVALID)
  return { contextOwner, groups }
}
