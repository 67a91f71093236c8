import { effectScope, shallowRef } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { storeAdminSession } from '@/admin/access/adminSession'
import { testSignInReply } from '@/admin/access/testAdmin'
import { createSimulatorDiagnosticGateway } from '../createSimulatorDiagnosticGateway'
import type { DtcRecord, VehicleIdentity } from '../diagnosticGateway'
import { faultGroups } from '../faults/faultFilters'
import { useDiagHistory } from '../history/useDiagHistory'
import { useScan } from './useScan'

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  const { token, admin } = testSignInReply()
  storeAdminSession(token, admin)
})

/** A visit to the screen, with a car that has the faults given. */
async function visit() {
  const gateway = createSimulatorDiagnosticGateway({ delay: vi.advanceTimersByTimeAsync })
  const vehicle = shallowRef<VehicleIdentity | null>(await gateway.discoverVehicle())
  const screen = effectScope()
  const { history, scanning } = screen.run(() => {
    const history = useDiagHistory(vehicle)
    return { history, scanning: useScan(gateway, vehicle, history) }
  })!
  async function scan(dtcs?: DtcRecord[]) {
    if (dtcs) vi.spyOn(gateway, 'readDtcs').mockResolvedValueOnce(dtcs)
    await scanning.start()
    return faultGroups(scanning.scan.value!, 'new').flatMap(({ faults }) => faults.map(({ code }) => code))
  }
  return { gateway, screen, history, scanning, scan }
}

it('calls new what the scan before has not found, also the one of an earlier visit', async () => {
  const first = await visit()
  expect(await first.scan()).toEqual([])
  expect(await first.scan()).toEqual([])
  expect(await first.scan([])).toEqual([])

  const second = await visit()
  expect(await second.scan()).toEqual(['P0301', 'P0171', 'C0035'])
  expect(second.history.scans.value.map(({ dtcs }) => dtcs.length)).toEqual([3, 0, 3, 3])
})

it('forgets a scan whose screen is closed meanwhile, and goes on after one that fails', async () => {
  const { gateway, screen, history, scanning } = await visit()
  vi.spyOn(gateway, 'readDtcs').mockRejectedValueOnce(new Error('The adapter is gone'))
  await expect(scanning.start()).rejects.toThrow('gone')
  expect([scanning.isScanning.value, scanning.scan.value]).toEqual([false, null])

  const scan = scanning.start()
  screen.stop()
  await scan
  history.refresh()
  expect(history.scans.value).toEqual([])
})
