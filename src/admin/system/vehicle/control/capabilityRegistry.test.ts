import { expect, it } from 'vitest'
import { createCapabilityRegistry, type CapabilityPack, type CapabilityRow } from './capabilityRegistry'
import { SIMULATOR_CAPABILITY_PACK } from './simulatorCapabilityPack'

const row: CapabilityRow = {
  capability_id: 'mirrors.fold',
  kind: 'comfort',
  availability: 'supported',
  validation_status: 'LAB_VERIFIED',
  action_definition_id: 'sim.mirrors.fold',
  confirmation_policy: 'confirm',
}
const packOf = (...capabilities: unknown[]) => ({ vehicle_id: 'car', capabilities }) as CapabilityPack

it.each([
  ['a list', [], 'pack_not_object'],
  ['an empty pack', {}, 'vehicle_id_required, capabilities_required'],
  ['a row that is none', packOf(row, null), 'capabilities[1]:not_object'],
  ['the same row twice', packOf(row, row), 'capabilities[1]:duplicate'],
  ['a capital letter', packOf({ ...row, capability_id: 'Mirrors' }), 'capabilities[0]:capability_id'],
  [
    'no question',
    packOf({ ...row, confirmation_policy: 'none' }),
    'capabilities[0]:confirmation_for_state_change',
  ],
  [
    'all that can be wrong',
    packOf({ kind: 'x', confirmation_policy: 'x', verification_policy: 'x', requires_stationary: 'yes' }),
    [
      'capability_id',
      'kind',
      'availability',
      'validation_status',
      'confirmation_policy',
      'verification_policy',
      'requires_stationary',
      'action_definition_id',
    ]
      .map(problem => `capabilities[0]:${problem}`)
      .join(', '),
  ],
])('refuses %s', (_, pack, problems) =>
  expect(() => createCapabilityRegistry(pack as CapabilityPack)).toThrow(
    new TypeError(`Invalid capability pack: ${problems}`),
  ),
)

it.each<[string, Partial<CapabilityRow>, boolean]>([
  ['tried in a laboratory', {}, true],
  ['tried on the car', { validation_status: 'VEHICLE_VERIFIED' }, true],
  ['only declared', { validation_status: 'DECLARED' }, false],
  ['not available now', { availability: 'temporarily_unavailable' }, false],
  [
    'only read',
    {
      kind: 'read',
      validation_status: 'DECLARED',
      action_definition_id: undefined,
      confirmation_policy: undefined,
    },
    true,
  ],
])('offers what is %s: %#', (_, change, isOffered) => {
  const registry = createCapabilityRegistry(packOf({ ...row, ...change }))
  expect(registry.list()).toHaveLength(1)
  expect(registry.offered()).toHaveLength(isOffered ? 1 : 0)
})

it('knows what the simulated car can do', () => {
  const registry = createCapabilityRegistry(SIMULATOR_CAPABILITY_PACK)
  expect(
    registry
      .offered()
      .map(({ id, confirmationPolicy, requiresStationary }) => [id, confirmationPolicy, requiresStationary]),
  ).toEqual([
    ['windows.close_all', 'explicit_command', false],
    ['windows.open_all', 'explicit_command', false],
    ['locks.lock_all', 'explicit_command', false],
    ['locks.unlock_all', 'confirm', false],
    ['hvac.set_temperature', 'explicit_command', false],
    ['mirrors.fold', 'explicit_command', false],
    ['config.fold_mirrors_on_lock', 'confirm', true],
    ['service.reset_oil_interval', 'strong_confirm', true],
    ['calibration.apply_profile', 'strong_confirm', true],
  ])
  expect(registry.get('seats.heat_driver').validationStatus).toBe('DECLARED')
  expect(() => registry.get('toString')).toThrow(expect.objectContaining({ code: 'capability_unknown' }))
})
