import { expect, it, vi } from 'vitest'
import { smartGeolocation } from '@/location/smartGeolocation'
import { findOneself } from './findOneself'

it('takes the first rough place of a phone only where no better one comes', async () => {
  const rough = { lat: 54.8, lon: 20.5, accuracy: 8000, source: 'web', timestamp: Date.now() }
  const exact = { ...rough, lat: 54.7, accuracy: 12 }
  const locate = vi.spyOn(smartGeolocation, 'getLocation').mockResolvedValue(exact)
  expect(await findOneself(rough)).toBe(exact)
  locate.mockResolvedValue({ ...exact, source: 'cached' })
  expect(await findOneself(rough)).toBe(rough)
  expect(await findOneself({ ...rough, timestamp: 0 })).toBeNull()
  locate.mockRestore()
})
