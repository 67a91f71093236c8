/*
 * Asks for a small box and expects two stations in stored order; the other two demo stations lie
 * too far east.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('finds the fuel stations in a part of the map', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const { body } = await anna.call('GET', '/fuel-stations?south=54.70&west=20.49&north=54.72&east=20.51')
  expect(body.stations.map((station: { id: string }) => station.id)).toEqual([
    'node/4310000001',
    'way/210000003',
  ])
})
