import { shallowRef } from 'vue'
import { pause } from '@/lib/pause'
import { protectDraft } from '@/shell/recovery/typing'
import { createCapabilityRegistry } from './capabilityRegistry'
import { createActionSteps } from './createActionSteps'
import { createSimulatedVehicleExecutor } from './createSimulatedVehicleExecutor'
import { createVehicleActionController } from './createVehicleActionController'
import { SIMULATOR_CAPABILITY_PACK } from './simulatorCapabilityPack'

/** The way to change something in the car; it lasts as long as one visit to the screen. */
export function createVehicleControl(car = createSimulatedVehicleExecutor({ delay: pause })) {
  const registry = createCapabilityRegistry(SIMULATOR_CAPABILITY_PACK)
  const controller = createVehicleActionController({ registry, executor: car })
  const state = shallowRef(car.readState())
  const log = shallowRef(controller.auditLog())
  /** What has been done in this visit stands nowhere else. */
  protectDraft(() => log.value.length > 0)

  function refresh() {
    state.value = car.readState()
    log.value = controller.auditLog()
  }
  const steps = createActionSteps(controller, refresh)

  /** What a car does only standing ends when it drives off. */
  function drive(isDriving: boolean) {
    car.setConditions({ stationary: !isDriving })
    const action = steps.isRunning.value && steps.prepared.value
    if (isDriving && action && registry.get(action.capabilityId).requiresStationary) steps.cancel()
  }
  return { car, registry, controller, state, log, steps, drive }
}
export type VehicleControl = ReturnType<typeof createVehicleControl>
