/*
 * Plays a car whose state is a plain object in memory, changed by a fixed table of actions. A
 * definition turns checked values into the part of the state that is asked for, and that part
 * serves three times: `describe` shows it beside the present values, `execute` merges it into the
 * car, and `readBack` compares it with the car afterwards. State, conditions and pending denials
 * belong to one car and live in its closure. What goes out is frozen, so callers change the car
 * only through its methods.
 */
import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { isSame } from '../../../frame/isSame'
import type { VehicleExecutor } from './vehicleAction'

export const CALIBRATION_PROFILES = ['stock', 'eco-2026a', 'sport-2026a'] as const

/**
 * The first state of all cars. `execute` puts a new object in the place of the old one and never
 * writes into this one, or the next car would start changed.
 */
const START = {
  /** How far each is open, in per cent. */
  windows: { fl: 35, fr: 0, rl: 0, rr: 10 },
  locked: false,
  hvacCelsius: 21,
  mirrorsFolded: false,
  foldMirrorsOnLock: false,
  oilIntervalKm: 1200,
  calibration: 'stock' as (typeof CALIBRATION_PROFILES)[number],
}
type SimulatedVehicleState = typeof START

const START_CONDITIONS = { stationary: true, ignitionOn: true, engineRunning: false, batteryVoltage: 12.6 }
type VehicleConditions = typeof START_CONDITIONS

type Change = Partial<SimulatedVehicleState>

const allWindows = (open: number) => ({ windows: { fl: open, fr: open, rl: open, rr: open } })

/**
 * Anything above 0 counts as open, so the start with 35, 0, 0 and 10 gives 2.
 */
export const countOpenWindows = ({ windows }: Pick<SimulatedVehicleState, 'windows'>) =>
  Object.values(windows).filter(open => open > 0).length

interface ActionDefinition {
  /**
   * Gives the values to go on with, or throws.
   */
  check(given: unknown): object
  /** What the car is asked to be. */
  asks(values: unknown): Change
  /** What changes with it, because the car is set up so. */
  brings?(car: SimulatedVehicleState): Change
  /**
   * Whether `describe` hands out the present values as `rollback`.
   */
  canBeUndone?: boolean
}

/** An action with something to choose. */
function choosing<Schema extends v.GenericSchema<unknown, object>>(
  schema: Schema,
  asks: (values: v.InferOutput<Schema>) => Change,
  canBeUndone = false,
): ActionDefinition {
  function check(given: unknown) {
    const { success, output } = v.safeParse(schema, given)
    if (!success) throw codedError('invalid_arguments')
    return output
  }
  // Checks again at each use, so the inner `asks` never sees unchecked values. This needs a schema
  // that accepts its own output: '22' becomes 22, and 22 stays 22.
  return { check, asks: values => asks(check(values)), canBeUndone }
}

/**
 * Accepts whatever is given and drops it, as there is nothing to choose.
 */
const always = (asked: Change, brings?: ActionDefinition['brings']): ActionDefinition => ({
  check: () => ({}),
  asks: () => asked,
  brings,
})

/**
 * Text becomes a number first, and `v.number` refuses NaN. Half degrees pass: 21.5 doubled is 43,
 * a whole number, while 21.25 gives 42.5.
 */
const celsius = v.pipe(
  v.unknown(),
  v.transform(Number),
  v.number(),
  v.minValue(16),
  v.maxValue(28),
  v.check(degrees => Number.isInteger(degrees * 2)),
)

/**
 * A Map finds nothing inherited for an id such as toString, as a lookup in a plain object would.
 */
const definitions = new Map(
  Object.entries({
    'sim.windows.close_all': always(allWindows(0)),
    'sim.windows.open_all': always(allWindows(100)),
    'sim.locks.lock_all': always({ locked: true }, ({ foldMirrorsOnLock }) =>
      foldMirrorsOnLock ? { mirrorsFolded: true } : {},
    ),
    'sim.locks.unlock_all': always({ locked: false }),
    'sim.hvac.set_temperature': choosing(v.object({ celsius }), values => ({ hvacCelsius: values.celsius })),
    'sim.mirrors.fold': always({ mirrorsFolded: true }),
    'sim.config.fold_mirrors_on_lock': choosing(
      v.object({ enabled: v.boolean() }),
      ({ enabled }) => ({ foldMirrorsOnLock: enabled }),
      true,
    ),
    'sim.service.reset_oil_interval': always({ oilIntervalKm: 15_000 }),
    'sim.calibration.apply_profile': choosing(
      v.object({ profile: v.picklist(CALIBRATION_PROFILES) }),
      ({ profile }) => ({ calibration: profile }),
      true,
    ),
  }),
)

function find(definitionId: string) {
  const definition = definitions.get(definitionId)
  if (!definition) throw codedError('unknown_action_definition')
  return definition
}

/** As people are told of it: how many windows are open, and not how far. */
const inWords = ({ windows, ...rest }: Change) =>
  windows ? { ...rest, windowsOpen: countOpenWindows({ windows }) } : rest

/** A car that lives in memory, for whoever learns what can be asked of one. */
export function createSimulatedVehicleExecutor({
  delay = async () => {},
}: { delay?: (ms: number, stop?: AbortSignal) => Promise<unknown> } = {}) {
  let car = START
  let conditions = START_CONDITIONS
  // Ids whose next `readBack` has to answer false.
  const broken = new Set<string>()

  /** The same values as they are in the car now. */
  const presentOf = (asked: Change): Change =>
    Object.fromEntries(Object.entries(car).filter(([name]) => name in asked))

  return Object.freeze({
    validateArguments: (definitionId, given = {}) => ({ ...find(definitionId).check(given) }),

    async describe(actionDefinitionId, values) {
      const { asks, canBeUndone } = find(actionDefinitionId)
      const asked = asks(values)
      // What is asked decides which names are shown: for a temperature of 22 only `hvacCelsius`,
      // with 21 as the present value in a new car.
      const current = Object.freeze(inWords(presentOf(asked)))
      return Object.freeze({
        actionDefinitionId,
        current,
        proposed: Object.freeze(inWords(asked)),
        rollback: canBeUndone ? current : null,
      })
    },

    readConditions: async () => Object.freeze({ ...conditions }),

    async execute(definitionId, values, stop?: AbortSignal) {
      const { asks, brings } = find(definitionId)
      await delay(300, stop)
      // A stop during the wait leaves the car as it was; past this line the change happens in one
      // go.
      stop?.throwIfAborted()
      // Later spreads win: what is asked goes over what comes with it, and that over the old
      // state. `brings` sees the car as it was before the change.
      car = { ...car, ...brings?.(car), ...asks(values) }
    },

    async readBack(definitionId, values, stop?: AbortSignal) {
      const asked = find(definitionId).asks(values)
      await delay(150, stop)
      // `delete` is true only if the id was in the set, so a denial happens once and clears
      // itself. Otherwise just the asked values are compared: mirrors that fold along with the
      // locks play no part.
      return !broken.delete(definitionId) && isSame(presentOf(asked), asked)
    },

    // The windows are copied as well, because a spread alone would share them with the car and the
    // freeze would hit the car's own object. The result is a new object each time, so a
    // `shallowRef` notices it.
    readState: () => Object.freeze({ ...car, windows: Object.freeze({ ...car.windows }) }),
    calibrationProfiles: () => CALIBRATION_PROFILES,
    setConditions: (change: Partial<VehicleConditions>) => void (conditions = { ...conditions, ...change }),

    /** The car won't confirm this action the next time. */
    breakNextVerification(definitionId: string) {
      // Throws for an unknown id, which would otherwise stay in the set without effect.
      find(definitionId)
      broken.add(definitionId)
    },
  } satisfies VehicleExecutor & Record<string, unknown>)
}
