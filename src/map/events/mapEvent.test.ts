import { expect, it } from 'vitest'
import { readComments, readMapEvent, readMapEvents, readVotes } from './mapEvent'

const jam = { id: 'e1', event_type: 'traffic_jam', latitude: '54.7', longitude: 20.5 }
const read = { id: 'e1', place: { lat: 54.7, lon: 20.5 } }

it.each([
  ['itself', [jam]],
  ['in its data', { success: true, data: [jam] }],
  ['under a name of its own', { success: true, events: [{ id: 'odd' }, jam], event_types: {} }],
  ['under that name in its data', { data: { events: [jam], count: 1 } }],
])('finds events in a reply %s', (_, reply) => expect(readMapEvents(reply)).toMatchObject([read]))

it('reads an event with its votes and comments, in data or not', () => {
  const comment = { id: 1, message: 'Стоим' }
  for (const reply of [(said: object) => said, (data: object) => ({ success: true, data })]) {
    expect(readMapEvent(reply({ event: jam }))).toMatchObject(read)
    expect(readVotes(reply({ confirmations: 2, reports: '1' }))).toEqual({ confirmations: 2, reports: 1 })
    expect(readComments(reply({ comments: [comment] }))).toMatchObject([{ id: '1' }])
  }
})
