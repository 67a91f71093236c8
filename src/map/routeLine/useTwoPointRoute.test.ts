import { expect, it, vi } from 'vitest'
import { fetchRoutes } from '@/navigation/routing/fetchRoutes'
import type { LatLonPair } from '@/navigation/route'
import { useTwoPointRoute } from './useTwoPointRoute'

vi.mock('@/navigation/routing/fetchRoutes')
const plan = vi.mocked(fetchRoutes)

const [here, there]: LatLonPair[] = [
  [54.71, 20.5],
  [54.72, 20.5],
]
const route = { distance: 12_345, duration: 601, geometry: [here, there] }
const answer = (changes = {}) => [{ ...route, ...changes }] as never

it('says how far it is, and keeps what was drawn when the next way fails', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { drawn, build } = useTwoPointRoute()
  plan.mockResolvedValueOnce(answer())
  expect(await build(here!, there!)).toEqual({ distance: '12.3', duration: 11 })
  plan.mockRejectedValueOnce(new Error('offline'))
  expect(await build(there!, here!)).toBe(null)
  expect(await build([95, 20], here!)).toBe(undefined)
  expect(drawn.value?.to).toEqual({ lat: 54.72, lon: 20.5 })
})

it('draws only the newest way, and none after a reset', async () => {
  const { drawn, build, reset } = useTwoPointRoute()
  let answerLate = (_: never) => {}
  const late = new Promise<never>(resolve => (answerLate = resolve))
  plan.mockReturnValueOnce(late).mockResolvedValueOnce(answer({ distance: 500 }))
  const first = build(here!, there!)
  await build(here!, there!)
  answerLate(answer())
  expect(await first).toBe(undefined)
  expect(drawn.value?.summary.distance).toBe('0.5')

  plan.mockResolvedValueOnce(answer())
  const last = build(here!, there!)
  reset()
  await last
  expect(drawn.value).toBe(null)
})
