import { expect, it } from 'vitest'
import { CONTRACT_INVALID, parseContext, parseDesigns } from './assistantContracts'
import { CONTEXT_PATHS, DESIGN_IDS, DESIGNS, type DesignId } from './designs'

const design = (id: DesignId, more: object = {}) => ({
  id,
  ...DESIGNS[id],
  implementationState: CONTEXT_PATHS[DESIGNS[id].contextOwner] ? 'ready' : 'planned',
  ...more,
})
const manifest = (designs: object[] = DESIGN_IDS.map(id => design(id)), more: object = {}) => ({
  success: true,
  surface: 'admin',
  capabilities: ['admin.assistant.generate'],
  designs,
  ...more,
})
const refused = expect.objectContaining({ code: CONTRACT_INVALID })
const errorOf = (read: () => unknown) => {
  try {
    return read()
  } catch (error) {
    return error
  }
}

it('offers the known designs in the order of the service', () => {
  const [first, second] = DESIGN_IDS.map(id => design(id))
  expect(parseDesigns(manifest([second!, first!]))).toEqual([second, first])
  expect(parseDesigns(manifest([], { capabilities: [] }))).toEqual([])
})

const [dashboard] = DESIGN_IDS
const notification = 'admin.notifications.create_draft'
it.each([
  ['an unknown design', manifest([{ ...design(dashboard!), id: 'admin.users.delete' }])],
  ['a design with another right', manifest([design(dashboard!, { requiredPermission: 'logs_access' })])],
  ['a design that could do more', manifest([design(dashboard!, { executionPolicy: 'read-write' })])],
  ['one design twice', manifest([design(dashboard!), design(dashboard!)])],
  ['a design without counters as ready', manifest([design(notification, { implementationState: 'ready' })])],
  ['answers although no design is ready', manifest([design(notification)])],
  ['a ready design without answers', manifest(undefined, { capabilities: [] })],
  ['one member more', manifest(undefined, { model: 'x' })],
])('refuses %s', (_, reply) => expect(errorOf(() => parseDesigns(reply))).toEqual(refused))

const requests = {
  schemaVersion: 1,
  contextOwner: 'admin-requests',
  dataPolicy: 'aggregate-counts-only',
  byType: { towing: 1, fuel: 0, battery: 2, tire: 0, sober_driver: 0, other: 0, road_conflict: 0 },
  byStatus: {
    active: 1,
    pending_acceptance: 0,
    accepted: 0,
    in_progress: 0,
    completed: 2,
    cancelled: 0,
    expired: 0,
  },
  totals: { all: 3, active: 1 },
}
const read = (changes: object, owner = 'admin-requests') =>
  errorOf(() => parseContext({ success: true, context: { ...requests, ...changes } }, owner))

it('reads counters in the order in which they are shown', () => {
  const { groups } = read({}) as ReturnType<typeof parseContext>
  expect(Object.keys(groups)).toEqual(['totals', 'byStatus', 'byType'])
  expect(groups.totals).toEqual(requests.totals)
})

it.each([
  ['that don’t add up', { byType: { ...requests.byType, battery: 1 } }],
  ['that are no numbers of things', { totals: { all: 3, active: 0.5 } }],
  ['with a name among them', { totals: { ...requests.totals, author: 'Анна' } }],
  ['of something else', {}, 'admin-reports'],
])('refuses counters %s', (_, changes, owner?: string) => expect(read(changes, owner)).toEqual(refused))
