import * as v from 'valibot'
import { expect, it } from 'vitest'
import { HelpRequest, HelpResponse, mayBeCalled, mayStillCome } from './helpRequest'

const [ID, ANNA, IGOR] = ['1', '2', '3'].map(end => `00000000-0000-4000-8000-00000000000${end}`)

it.each([
  [
    { lat: '54.7', lon: 20.5 },
    { latitude: 54.7, longitude: 20.5 },
  ],
  [
    { lat: 54.7, lng: 20.5 },
    { latitude: 54.7, longitude: 20.5 },
  ],
  [{ coordinates: [59.9, 30.3] }, { latitude: 59.9, longitude: 30.3 }],
  [{ latitude: 0, lat: 54.7 }, { latitude: 0 }],
  [
    { type: 'tire', Images: ['/1.png'] },
    { problem_type: 'tire', images: ['/1.png'] },
  ],
  [
    { status: ' Active', responsesCount: '2' },
    { status: 'active', responses_count: 2 },
  ],
  [{ user: { id: ANNA, name: 'Анна' } }, { user_id: ANNA, user: { full_name: 'Анна' } }],
  [
    { requester_id: ANNA, requester_name: 'Анна', user_rating: 4.5 },
    { user_id: ANNA, user: { id: ANNA, full_name: 'Анна', rating: 4.5 } },
  ],
  [{ user_id: ANNA }, { user: undefined }],
  [{ helper: { id: IGOR } }, { helper_id: IGOR }],
])('reads a request with %j', (told, read) =>
  expect(v.parse(HelpRequest, { id: ID, ...told })).toMatchObject(read),
)

it('knows whose offer it is, also where only the helper says so', () => {
  expect(v.parse(HelpResponse, { id: ID, helper: { id: IGOR } })).toMatchObject({ helper_id: IGOR })
  expect(v.is(HelpResponse, { id: ID, helper: { full_name: 'Игорь' } })).toBe(false)
})

it.each<[string, string | undefined, boolean, boolean?]>([
  ['active', undefined, true],
  ['accepted', undefined, false],
  ['completed', undefined, false],
  ['active', 'pending', true, true],
  ['active', 'rejected', false, false],
  ['active', 'cancelled', false, false],
  ['accepted', 'accepted', true, true],
  ['accepted', 'rejected', false, false],
  ['completed', 'accepted', false, true],
  ['completed', 'pending', false, false],
  ['cancelled', 'accepted', false, false],
  ['expired', 'pending', false, false],
])('a request %s, an offer %s: may they still come? %s. Be called? %s', (status, own, mayCome, isCalled) => {
  const offer = own ? { status: own } : undefined
  expect(mayStillCome({ status }, offer)).toBe(mayCome)
  if (offer) expect(mayBeCalled({ status }, offer)).toBe(isCalled)
})
