import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { resultNotice } from './controlWords'
import { createSimulatedVehicleExecutor } from './createSimulatedVehicleExecutor'
import { createVehicleControl } from './createVehicleControl'

const ALL = { confirmed: true, serviceMode: true, stablePower: true, recoveryPrepared: true }

/** Everything the car is asked waits until it may answer. */
let answers: (() => void)[]
let isSlow: boolean
const answer = async () => {
  answers.splice(0).forEach(go => go())
  await vi.advanceTimersByTimeAsync(0)
}

function open() {
  const car = createSimulatedVehicleExecutor()
  const wait = () => (isSlow ? new Promise<void>(go => answers.push(go)) : Promise.resolve())
  return effectScope().run(() =>
    createVehicleControl({
      ...car,
      readConditions: () => wait().then(car.readConditions),
      execute: (id, values, stop) => wait().then(() => car.execute(id, values, stop)),
    }),
  )!
}
const said = ({ steps }: ReturnType<typeof open>) =>
  steps.result.value && resultNotice(steps.result.value).text

beforeEach(() => {
  vi.useFakeTimers()
  answers = []
  isSlow = false
})
afterEach(() => vi.useRealTimers())

it('has the car do once what is pressed twice, and says how it ended', async () => {
  const control = open()
  const { steps, car, state, log } = control
  await steps.prepare('locks.lock_all', {})
  await Promise.all([steps.execute({}), steps.execute({})])
  expect(said(control)).toBe('Готово — машина подтвердила изменение.')
  expect([steps.prepared.value, state.value.locked]).toEqual([null, true])
  expect(log.value.map(({ event }) => event)).toEqual(['prepared', 'authorized', 'succeeded'])

  car.breakNextVerification('sim.locks.unlock_all')
  await steps.prepare('locks.unlock_all', {})
  await steps.execute({})
  expect(said(control)).toBe('Машина не подтвердила изменение — считаем, что оно не выполнено.')

  car.breakNextVerification('sim.mirrors.fold')
  await steps.prepare('mirrors.fold', {})
  await steps.execute({})
  expect(said(control)).toBe('Команда выполнена, но машина не подтвердила изменение. Проверьте сами.')
})

it('can be cancelled before the car begins, and stopped after', async () => {
  const control = open()
  const { steps, state, log } = control
  await steps.prepare('locks.lock_all', {})
  isSlow = true
  void steps.execute({})
  steps.cancel()
  await answer()
  await answer()
  expect([steps.busy.value, steps.prepared.value, state.value.locked]).toEqual([null, null, false])

  void steps.prepare('locks.lock_all', {})
  await answer()
  void steps.execute({})
  await answer()
  expect(steps.isRunning.value).toBe(true)
  steps.cancel()
  await answer()
  expect(said(control)).toBe('Остановлено — изменение не выполнено.')
  expect([steps.busy.value, steps.prepared.value, state.value.locked]).toEqual([null, null, false])
  expect(log.value.at(-1)!.event).toBe('failed')
})

it.each([
  ['locks.lock_all', {}, 'Готово — машина подтвердила изменение.'],
  ['calibration.apply_profile', { profile: 'eco-2026a' }, 'Остановлено — изменение не выполнено.'],
])('a car that drives off in the middle of %s: %j, %s', async (id, values, text) => {
  const control = open()
  await control.steps.prepare(id, values)
  isSlow = true
  void control.steps.execute(ALL)
  await answer()
  control.drive(true)
  await answer()
  expect(said(control)).toBe(text)
})

it('carries out only the last of two actions', async () => {
  const { steps, state } = open()
  await steps.prepare('locks.lock_all', {})
  isSlow = true
  void steps.execute({})
  void steps.prepare('mirrors.fold', {})
  await answer()
  expect(steps.prepared.value?.capabilityId).toBe('mirrors.fold')
  void steps.execute({})
  await answer()
  await answer()
  expect(state.value).toMatchObject({ locked: false, mirrorsFolded: true })
})

it('asks the car again when somebody confirms, and keeps what they have prepared', async () => {
  const control = open()
  const { steps, car, state } = control
  await steps.prepare('calibration.apply_profile', { profile: 'eco-2026a' })
  await steps.execute({ ...ALL, confirmed: false })
  expect(said(control)).toBe('Отметьте, что понимаете последствия.')
  car.setConditions({ stationary: false })
  await steps.execute(ALL)
  expect(said(control)).toBe('Машина должна стоять.')
  car.setConditions({ stationary: true, batteryVoltage: 12.3 })
  await steps.execute(ALL)
  expect(said(control)).toMatch(/^Нужны остановка, сервисный режим, зарядное устройство/)
  expect(state.value.calibration).toBe('stock')
  car.setConditions({ batteryVoltage: 12.4 })
  await steps.execute(ALL)
  expect(state.value.calibration).toBe('eco-2026a')
})

it('leads back to the beginning when too much time has passed', async () => {
  const control = open()
  const { steps, state } = control
  await steps.prepare('locks.lock_all', {})
  vi.advanceTimersByTime(120_001)
  await steps.execute({})
  expect(said(control)).toBe('Подготовка устарела — начните заново.')
  expect([steps.prepared.value, state.value.locked]).toEqual([null, false])
})
