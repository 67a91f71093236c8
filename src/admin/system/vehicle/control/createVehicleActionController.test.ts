/*
 * Checks the path from preparing through allowing to carrying out against a registry with one
 * capability per rule and an executor made of stubs. The clock and the conditions of the car are
 * variables that the stubs read at each call, so a test can change them between two steps.
 * `beforeEach` puts them and the mocks back, and `create` gives a controller with empty records.
 * The tests look at the answers as well as at the audit log, which tells what was written down and
 * what wasn't.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createCapabilityRegistry, type CapabilityRow } from './capabilityRegistry'
import { createVehicleActionController } from './createVehicleActionController'
import type { ActionContext } from './vehicleAction'

/**
 * A capability that passes all checks of `prepare` unless `change` says otherwise, so a row below
 * shows just what sets it apart.
 */
const row = (id: string, change: Partial<CapabilityRow>): CapabilityRow => ({
  capability_id: id,
  kind: 'comfort',
  availability: 'supported',
  validation_status: 'LAB_VERIFIED',
  action_definition_id: id,
  confirmation_policy: 'explicit_command',
  ...change,
})
/**
 * The first three differ in how far the car has to confirm, the next ones in what must hold before
 * they are allowed, and the last three can't be prepared at all.
 */
const registry = createCapabilityRegistry({
  vehicle_id: 'car',
  capabilities: [
    row('fold', { verification_policy: 'required' }),
    row('fold_maybe', { verification_policy: 'best_effort' }),
    row('fold_blindly', {}),
    row('unlock', { confirmation_policy: 'confirm' }),
    row('open_roof', { requires_stationary: true }),
    row('open_tank', { confirmation_policy: 'strong_confirm' }),
    row('configure', { kind: 'configuration', confirmation_policy: 'confirm', requires_stationary: true }),
    row('reset', { kind: 'service', confirmation_policy: 'strong_confirm' }),
    row('calibrate', { kind: 'calibration', confirmation_policy: 'strong_confirm' }),
    row('speed', { kind: 'read' }),
    row('heat', { validation_status: 'DECLARED' }),
    row('lights', { availability: 'restricted' }),
  ],
})

/**
 * Meets every guard that depends on the context; the cases take away one part at a time.
 */
const ALL: ActionContext = {
  explicitUserRequest: true,
  confirmed: true,
  strongConfirmation: true,
  serviceMode: true,
  stablePower: true,
  recoveryPrepared: true,
}

let time: number
let conditions: { stationary: boolean; batteryVoltage: number }
/**
 * `readConditions` looks up the variable when it is called, so conditions replaced after `prepare`
 * are what `authorize` sees.
 */
const executor = {
  validateArguments: () => ({}),
  readConditions: async () => conditions,
  describe: async (actionDefinitionId: string) => ({
    actionDefinitionId,
    current: {},
    proposed: {},
    rollback: null,
  }),
  execute: vi.fn(async () => {}),
  readBack: vi.fn(async () => true),
}
const create = () => createVehicleActionController({ registry, executor, now: () => time })

// The reset also forgets earlier calls, which `toHaveBeenCalledOnce` relies on.
beforeEach(() => {
  time = 1000
  conditions = { stationary: true, batteryVoltage: 12.4 }
  executor.execute.mockReset().mockResolvedValue()
  executor.readBack.mockReset().mockResolvedValue(true)
})

it.each([
  ['speed', 'read_is_not_an_action'],
  ['lights', 'capability_unavailable'],
  ['heat', 'capability_not_validated'],
  ['wings', 'capability_unknown'],
])('prepares no %s', async (capabilityId, code) => {
  const controller = create()
  await expect(controller.prepare({ capabilityId })).rejects.toMatchObject({ code })
  // A refused preparation leaves no trace: the log is written only after all checks have passed.
  expect(controller.auditLog()).toEqual([])
})

/** The car may be another by the time somebody confirms. */
it.each<[string, ActionContext, Partial<typeof conditions>, string | null]>([
  ['fold', {}, {}, 'explicit_request_required'],
  ['fold', { explicitUserRequest: true }, { stationary: false }, null],
  ['unlock', { ...ALL, confirmed: false }, {}, 'confirmation_required'],
  ['unlock', ALL, { stationary: false }, null],
  ['open_roof', ALL, { stationary: false }, 'stationary_required'],
  ['open_roof', ALL, { stationary: 'yes' as never }, 'stationary_required'],
  ['open_tank', { ...ALL, strongConfirmation: false }, {}, 'strong_confirmation_required'],
  ['open_tank', { ...ALL, confirmed: false }, {}, 'confirmation_required'],
  ['configure', ALL, { stationary: false }, 'stationary_required'],
  ['configure', ALL, {}, null],
  ['reset', { ...ALL, serviceMode: false }, {}, 'service_conditions_required'],
  ['reset', ALL, { stationary: false }, 'service_conditions_required'],
  ['reset', { ...ALL, serviceMode: 1 as never }, {}, 'service_conditions_required'],
  ['calibrate', ALL, { batteryVoltage: 12.3 }, 'programming_conditions_required'],
  ['calibrate', { ...ALL, stablePower: false }, {}, 'programming_conditions_required'],
  ['calibrate', { ...ALL, recoveryPrepared: false }, {}, 'programming_conditions_required'],
  ['calibrate', ALL, {}, null],
])('%s with %j in a car that is %j by then: %s', async (capabilityId, context, change, reason) => {
  // The car stands still with 12.4 volts during `prepare`, and the change comes after it, so a
  // refusal can only stem from conditions read anew in `authorize`. The cases with 'yes' and 1
  // show that a guard needs exactly true and not just something truthy. 12.3 volts is just below
  // the limit, while 12.4 is enough.
  const controller = create()
  const { id: preparedId } = await controller.prepare({ capabilityId })
  conditions = { ...conditions, ...change }
  const answer = controller.authorize({ preparedId, context })
  if (!reason) {
    // Allowed at 1000 and valid for 60,000 milliseconds, the default life of a token.
    await expect(answer).resolves.toMatchObject({ expiresAt: 61_000 })
    return
  }
  await expect(answer).rejects.toMatchObject({ code: 'policy_denied', reason })
  // The reason stands in the log as well as in the error, and it is the last entry because a
  // denial issues no token.
  expect(controller.auditLog().at(-1)).toMatchObject({ event: 'denied', reason })
  // Nothing is lost: once all holds, the same preparation is allowed.
  conditions = { stationary: true, batteryVoltage: 12.4 }
  await expect(controller.authorize({ preparedId, context: ALL })).resolves.toBeTruthy()
})

it('refuses what has turned out not to work in this car', async () => {
  // `get` reads this flag at each call, so the capability is offered during `prepare` and no
  // longer is when `authorize` asks the registry again.
  let isTried = true
  const get = (id: string) => ({
    ...registry.get(id),
    validationStatus: isTried ? ('LAB_VERIFIED' as const) : ('DISABLED' as const),
  })
  const controller = createVehicleActionController({ registry: { ...registry, get }, executor })
  const { id: preparedId } = await controller.prepare({ capabilityId: 'fold' })
  isTried = false
  await expect(controller.authorize({ preparedId, context: ALL })).rejects.toMatchObject({
    reason: 'profile_not_verified',
  })
})

it('warns of a car that drives as soon as something is prepared', async () => {
  conditions.stationary = false
  // Preparing goes through with a warning; the refusal comes only with `authorize`.
  const action = await create().prepare({ capabilityId: 'configure' })
  expect(action).toMatchObject({ preconditionsSatisfied: false, warnings: ['stationary_required'] })
})

it('carries out once what has been allowed, however often it is asked', async () => {
  const controller = create()
  const { id: preparedId } = await controller.prepare({ capabilityId: 'fold' })
  const { id: otherId } = await controller.prepare({ capabilityId: 'fold' })
  // One preparation may have several tokens at once. The second is kept to show that it is worth
  // nothing after the first has been used.
  const [{ token }, { token: spare }] = [
    await controller.authorize({ preparedId, context: ALL }),
    await controller.authorize({ preparedId, context: ALL }),
  ]
  // A token counts only for its own preparation. This failed try doesn't use it up, or the next
  // call would fail too.
  await expect(controller.execute({ preparedId: otherId, token })).rejects.toThrow('token_invalid')

  // Not awaited on purpose: the token is marked as used and the preparation as running before the
  // call first waits, so the two calls below meet an action under way.
  const first = controller.execute({ preparedId, token })
  await expect(controller.execute({ preparedId, token })).rejects.toThrow('token_used')
  // The spare token is valid in itself; what stops it is the state of the preparation.
  await expect(controller.execute({ preparedId, token: spare })).rejects.toThrow('prepared_not_pending')
  const execution = await first
  expect(execution).toMatchObject({ state: 'succeeded', verified: true })
  expect(controller.status(execution.id)).toEqual(execution)
  await expect(controller.authorize({ preparedId, context: ALL })).rejects.toThrow('prepared_not_pending')
  expect(executor.execute).toHaveBeenCalledOnce()
  // The refused calls are missing here, because only a denial by policy is logged, not a wrong
  // token or a wrong state.
  expect(controller.auditLog().map(({ event }) => event)).toEqual([
    'prepared',
    'prepared',
    'authorized',
    'authorized',
    'succeeded',
  ])
})

it('lets preparations and permissions run out', async () => {
  const controller = create()
  const { id: preparedId } = await controller.prepare({ capabilityId: 'fold' })
  // Now 121,000, exactly the end of the preparation, which still counts. The token given here
  // lasts until 181,000.
  time += 120_000
  const { token } = await controller.authorize({ preparedId, context: ALL })
  time += 1
  await expect(controller.authorize({ preparedId, context: ALL })).rejects.toThrow('prepared_expired')
  // At 181,001 the token is one millisecond too old.
  time += 60_000
  await expect(controller.execute({ preparedId, token })).rejects.toThrow('token_expired')
  // At 181,000 it works again, although the preparation ended at 121,000: `execute` looks at the
  // life of the token alone. The refusal before hasn't used the token up.
  time -= 1
  await expect(controller.execute({ preparedId, token })).resolves.toMatchObject({ state: 'succeeded' })
})

// A denial by the car makes an action fail only where verification is required. With best effort
// it is merely noted, and without a policy the car isn't asked, so `verified` stays null even
// though the stub would answer false.
it.each([
  ['fold', true, 'succeeded', true],
  ['fold', false, 'failed', false],
  ['fold_maybe', false, 'succeeded', false],
  ['fold_blindly', false, 'succeeded', null],
])('%s, after which the car answers %s: %s', async (capabilityId, isDone, state, verified) => {
  executor.readBack.mockResolvedValue(isDone)
  const controller = create()
  const { id: preparedId } = await controller.prepare({ capabilityId })
  const { token } = await controller.authorize({ preparedId, context: ALL })
  expect(await controller.execute({ preparedId, token })).toMatchObject({ state, verified })
  expect(controller.auditLog().at(-1)).toMatchObject({ event: state, verified })
})

it('takes an action as failed that the car could not carry out', async () => {
  executor.execute.mockRejectedValue(new Error('No answer'))
  const controller = create()
  const { id: preparedId } = await controller.prepare({ capabilityId: 'fold' })
  const { token } = await controller.authorize({ preparedId, context: ALL })
  // The error of the executor doesn't reach the caller: `execute` resolves with a failed state.
  // `verified` is null and not false, since reading back never took place.
  expect(await controller.execute({ preparedId, token })).toMatchObject({ state: 'failed', verified: null })
})
