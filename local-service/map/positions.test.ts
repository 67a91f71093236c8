/*
 * Drives the position endpoints of a fresh test service as a joined user. The first test sends
 * positions one after another and reads the stored one straight from the state, since each answer
 * shows only a status. The second asks for helpers with different queries and compares first
 * names, in order.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('takes in any honest position and passes over a faked one', async () => {
  const { state, join } = await serviceForTest()
  const igor = await join('igor')
  const send = async (position: object) => (await igor.call('POST', '/location/update', position)).status
  const known = () => state.users.get(igor.id)!.hidden.position

  expect(await send({ latitude: 54.72, longitude: 20.5, accuracy: 8, timestamp: 5, warningPoints: 0 })).toBe(
    200,
  )
  expect(known()).toMatchObject({ latitude: 54.72, accuracy: 8, speed: null, timestamp: 5 })
  // A position marked as spoofed is answered with 200 like an honest one; only the unchanged
  // latitude shows that it was passed over.
  expect(await send({ latitude: 10, longitude: 10, isSpoofed: true })).toBe(200)
  expect(known()).toMatchObject({ latitude: 54.72 })
  expect(await send({ latitude: 100, longitude: 20.5 })).toBe(400)
})

it.each([
  ['', ['Игорь', 'Дмитрий']],
  ['?include_offline=true', ['Игорь', 'Дмитрий', 'Сергей']],
  ['?latitude=54.713&longitude=20.506&radius=1', ['Игорь']],
  ['?latitude=54.713&longitude=20.506&radius=1&global_view=true', ['Игорь', 'Дмитрий']],
])('lists helpers on the map: %s', async (query, names) => {
  const { state, join } = await serviceForTest()
  const anna = await join('anna')
  // Sergey goes offline so that only the row with include_offline=true can list him.
  const sergey = [...state.users.values()].find(user => user.full_name.startsWith('Сергей'))!
  sergey.is_online = false

  const { body } = await anna.call('GET', `/users/available-helpers${query}`)

  expect(body.helpers.map((helper: { full_name: string }) => helper.full_name.split(' ')[0])).toEqual(names)
})
