import { flushPromises } from '@vue/test-utils'
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { useLiveRequests } from './useLiveRequests'

const id = (number: number) => `00000000-0000-4000-8000-00000000000${number}`
const older = { id: id(1), created_at: '2026-03-14T10:00:00Z', latitude: 54.71, longitude: 20.51 }
const newer = { id: id(2), created_at: '2026-03-14T11:00:00Z' }

it.each([
  ['a measured place', 80, [null, 1.1]],
  ['a guess', 20, [null, null]],
])('lists the newest first at once, and the way from %s later', async (_, confidence, ways) => {
  let answer!: (fix: object) => void
  const position = new Promise<object>(resolve => (answer = resolve))
  vi.spyOn(smartGeolocation, 'getLocation').mockReturnValue(position as never)
  vi.spyOn(apiService, 'getHelpRequests').mockResolvedValue({ success: true, data: [older, newer] } as never)
  const scope = effectScope()
  const { requests } = scope.run(useLiveRequests)!
  const waysNow = () => requests.value?.map(({ distanceKm }) => distanceKm)

  await flushPromises()
  expect(requests.value?.map(request => request.id)).toEqual([newer.id, older.id])
  expect(waysNow()).toEqual([null, null])

  answer({ lat: 54.72, lon: 20.51, confidence })
  await flushPromises()
  expect(waysNow()).toEqual(ways)
  scope.stop()
})
