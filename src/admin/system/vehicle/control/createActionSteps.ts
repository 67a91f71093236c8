import { ref, shallowRef } from 'vue'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import type { VehicleActionController } from './createVehicleActionController'
import type { ActionContext, ActionExecution, PreparedAction } from './vehicleAction'

export type AssertedCondition = 'confirmed' | 'serviceMode' | 'stablePower' | 'recoveryPrepared'

/** How an action has ended: as the car has carried it out, or with what stood against it. */
export interface ActionResult {
  capabilityId: string
  execution?: ActionExecution
  error?: unknown
  /** Somebody has asked the car to stop. */
  isStopped?: boolean
  at: number
}

/** With these a preparation can't become anything any more. */
const ENDS_PREPARATION = ['prepared_expired', 'prepared_unknown', 'prepared_not_pending']

/**
 * One action at a time, from the press that prepares it to what the car says in the end. It can be cancelled at every
 * moment: a car that has begun is asked to stop, and says itself what has become of it.
 */
export function createActionSteps(controller: VehicleActionController, refresh: () => void) {
  const latest = useLatest()
  /** The capability whose step is under way. */
  const busy = ref<string | null>(null)
  /** The car has begun. */
  const isRunning = ref(false)
  const prepared = shallowRef<PreparedAction | null>(null)
  const result = shallowRef<ActionResult | null>(null)

  async function take(capabilityId: string, step: (run: Run) => Promise<void>) {
    // The same button twice is once; another one takes the place of what isn't carried out yet.
    if (isRunning.value || busy.value === capabilityId) return
    const run = latest.start()
    busy.value = capabilityId
    try {
      await step(run)
    } catch (error) {
      if (!run.current) return
      result.value = { capabilityId, error, at: Date.now() }
      if (ENDS_PREPARATION.includes(String(asRecord(error).code))) prepared.value = null
    } finally {
      if (run.current) busy.value = null
      refresh()
    }
  }

  async function prepare(capabilityId: string, values: Readonly<Record<string, unknown>>) {
    await take(capabilityId, async run => {
      result.value = null
      const action = await controller.prepare({ capabilityId, arguments: values })
      if (run.current) prepared.value = action
    })
  }

  async function execute(asserted: Partial<Record<AssertedCondition, boolean>>) {
    const action = prepared.value
    if (!action) return
    const { id, capabilityId, requiresConfirmation, strongConfirmation } = action
    const context: ActionContext = {
      ...asserted,
      explicitUserRequest: true,
      confirmed: strongConfirmation ? asserted.confirmed : requiresConfirmation,
      strongConfirmation: strongConfirmation && asserted.confirmed,
    }
    await take(capabilityId, async run => {
      const { token } = await controller.authorize({ preparedId: id, context })
      if (!run.current) return
      isRunning.value = true
      const execution = await controller.execute({ preparedId: id, token, stop: run.signal }).finally(() => {
        isRunning.value = false
        busy.value = null
      })
      prepared.value = null
      result.value = { capabilityId, execution, isStopped: !run.current, at: Date.now() }
    })
  }

  function cancel() {
    latest.end()
    if (!isRunning.value) busy.value = prepared.value = result.value = null
  }

  return { busy, isRunning, prepared, result, prepare, execute, cancel }
}
export type ActionSteps = ReturnType<typeof createActionSteps>
