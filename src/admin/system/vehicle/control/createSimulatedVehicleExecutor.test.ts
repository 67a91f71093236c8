/*
 * Takes simulated cars through a whole round: check the values, describe the change, carry it out,
 * read it back. `carryOut` does this in that order and hands back what the tables compare. A test
 * makes its own car, so the state of one case can't reach the next; within a test the order of the
 * rounds counts.
 */
import { expect, it, vi } from 'vitest'
import { createSimulatedVehicleExecutor } from './createSimulatedVehicleExecutor'

/** Has the car do it, and tells what has been announced and whether the car says that it is done. */
async function carryOut(car: ReturnType<typeof createSimulatedVehicleExecutor>, id: string, given?: unknown) {
  const values = car.validateArguments(id, given)
  // Has to come before `execute`: `current` is read from the car at this moment and would
  // otherwise equal `proposed`.
  const { current, proposed, rollback } = await car.describe(id, values)
  await car.execute(id, values)
  return { current, proposed, rollback, isDone: await car.readBack(id, values) }
}

// The car starts with two windows open, at 35 and 10 per cent, hence `windowsOpen: 2`. Unlocking a
// car that isn't locked still counts as done, since the car is compared with what was asked and
// not with what it was before.
it.each([
  ['windows.close_all', {}, { windowsOpen: 2 }, { windowsOpen: 0 }],
  ['windows.open_all', {}, { windowsOpen: 2 }, { windowsOpen: 4 }],
  ['locks.lock_all', {}, { locked: false }, { locked: true }],
  ['locks.unlock_all', {}, { locked: false }, { locked: false }],
  ['hvac.set_temperature', { celsius: '22' }, { hvacCelsius: 21 }, { hvacCelsius: 22 }],
  ['mirrors.fold', {}, { mirrorsFolded: false }, { mirrorsFolded: true }],
  ['service.reset_oil_interval', {}, { oilIntervalKm: 1200 }, { oilIntervalKm: 15_000 }],
  [
    'config.fold_mirrors_on_lock',
    { enabled: true },
    { foldMirrorsOnLock: false },
    { foldMirrorsOnLock: true },
    true,
  ],
  [
    'calibration.apply_profile',
    { profile: 'sport-2026a' },
    { calibration: 'stock' },
    { calibration: 'sport-2026a' },
    true,
  ],
])('%s with %j', async (name, given, current, proposed, canBeUndone = false) => {
  const car = createSimulatedVehicleExecutor()
  const rollback = canBeUndone ? current : null
  expect(await carryOut(car, `sim.${name}`, given)).toEqual({ current, proposed, rollback, isDone: true })
})

// 21.25 lies within the range but isn't a half degree; 'warm' and undefined become NaN.
it.each([
  ...[15.5, 28.5, 21.25, 'warm', Infinity, undefined].map(
    celsius => ['hvac.set_temperature', { celsius }] as const,
  ),
  ['config.fold_mirrors_on_lock', { enabled: 'yes' }],
  ['calibration.apply_profile', { profile: 'race' }],
  ['calibration.apply_profile', undefined],
] as const)('%s refuses %j', (name, given) => {
  const car = createSimulatedVehicleExecutor()
  expect(() => car.validateArguments(`sim.${name}`, given)).toThrow('invalid_arguments')
})

it('folds the mirrors of a locked car only when it is set up so', async () => {
  const car = createSimulatedVehicleExecutor()
  await carryOut(car, 'sim.locks.lock_all')
  expect(car.readState().mirrorsFolded).toBe(false)
  await carryOut(car, 'sim.config.fold_mirrors_on_lock', { enabled: true })
  await carryOut(car, 'sim.locks.lock_all')
  expect(car.readState().mirrorsFolded).toBe(true)
})

it('denies one time what it was told to deny, and takes its time', async () => {
  const delay = vi.fn(async (_ms: number) => {})
  const car = createSimulatedVehicleExecutor({ delay })
  car.breakNextVerification('sim.mirrors.fold')
  expect((await carryOut(car, 'sim.mirrors.fold')).isDone).toBe(false)
  expect((await carryOut(car, 'sim.mirrors.fold')).isDone).toBe(true)
  // 300 for carrying out and 150 for reading back, in both rounds: a denied answer takes as long
  // as a true one.
  expect(delay.mock.calls.map(([ms]) => ms)).toEqual([300, 150, 300, 150])
})

it.each(['sim.seats.heat_driver', 'toString'])('knows no %s', async id => {
  const car = createSimulatedVehicleExecutor()
  // `validateArguments` throws at once, while the async `execute` rejects. An inherited name such
  // as toString must not be found either.
  expect(() => car.validateArguments(id)).toThrow('unknown_action_definition')
  await expect(car.execute(id, {})).rejects.toThrow('unknown_action_definition')
})
