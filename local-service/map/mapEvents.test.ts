/*
 * Follows warnings through their life by way of the service: reporting, listing, voting,
 * commenting and ending. Each test starts a service of its own, with a few events already in it,
 * and people join it by name. What they are told live is read with heard(). Some tests reach into
 * the state for what no request can do, such as making time run out.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

const jam = { event_type: 'traffic_jam', latitude: 54.71, longitude: 20.51, severity: 'medium' }
const png = 'data:image/png;base64,eA=='
/**
 * Has no sign, so each case below can add the one it needs.
 */
const custom = { ...jam, event_type: 'custom', custom_name: 'Кофе' }

it('sends every field of an event, also those without a value, and tells everybody', async () => {
  const { join, state } = await serviceForTest()
  const [anna, pavel] = [await join('anna'), await join('pavel')]

  // The name "x" comes back as null below: the schema for the usual types doesn't list
  // custom_name, so valibot drops it.
  const { body } = await anna.call('POST', '/map-events', { ...jam, description: null, custom_name: 'x' })

  const { event, message } = body
  expect(message).toBe('Событие добавлено на карту')
  expect(event).toEqual({
    ...jam,
    id: expect.any(String),
    address: null,
    description: null,
    custom_name: null,
    custom_icon: null,
    custom_icon_type: null,
    type_info: { icon: '🚗', label: 'Пробка', color: '#f97316' },
    user_id: anna.id,
    reporter_name: 'Анна Соколова',
    reporter_avatar: null,
    confirmations_count: 0,
    reports_count: 0,
    created_at: expect.any(String),
    expires_at: new Date(Date.parse(event.created_at) + 3600_000).toISOString(),
  })
  // The reporter hears of the event as well, and the message carries just the id.
  for (const one of [anna, pavel]) expect(await one.heard()).toEqual([['mapEvent:created', { id: event.id }]])
  expect(state.users.get(anna.id)!.events_reported_count).toBe(1)
})

// The last column is the expected custom_icon when the event is taken, or else the status. The
// limits are passed narrowly: a name of 31 letters where 30 are allowed, and 52 characters as an
// emoji where 32 are. One copy of the picture text has 26 and would fit, hence the repeat.
// "constructor" is a name that plain objects inherit, so looking it up in the table of types would
// find something.
it.each([
  ['an emoji', { ...custom, custom_icon_type: 'emoji', custom_icon: '☕' }, '☕'],
  [
    'a picture',
    { ...custom, custom_icon_type: 'image', custom_icon: png },
    expect.stringMatching('^/media/'),
  ],
  ['no sign', custom, null],
  [
    'a picture of another type',
    { ...custom, custom_icon_type: 'image', custom_icon: 'data:text/html,' },
    400,
  ],
  ['a text as emoji', { ...custom, custom_icon_type: 'emoji', custom_icon: png.repeat(2) }, 400],
  ['a long name', { ...custom, custom_name: 'x'.repeat(31) }, 400],
  ['an unknown type', { ...jam, event_type: 'constructor' }, 400],
])('takes or refuses an event with %s', async (_, report, outcome) => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const { status, body } = await anna.call('POST', '/map-events', report)
  expect(status === 200 ? body.event.custom_icon : status).toEqual(outcome)
})

// The events are those the service starts with. Without a point the radius doesn't matter; the
// second case keeps what lies within 1 km, and the third asks from about a thousand kilometres
// away.
it.each([
  ['?radius=100', ['accident', 'custom', 'road_work', 'bad_road']],
  ['?radius=1&latitude=54.7098&longitude=20.5165', ['accident', 'bad_road']],
  ['?radius=100&latitude=55.75&longitude=37.61', []],
])('lists events, the newest first: %s', async (query, types) => {
  const { call } = await serviceForTest()
  const { events, event_types } = (await call('GET', `/map-events${query}`)).body
  expect(events.map((event: { event_type: string }) => event.event_type)).toEqual(types)
  expect(event_types.camera).toEqual({ icon: '📷', label: 'Камера', color: '#6366f1' })
})

it('forgets an event when its time is over', async () => {
  const { join, call, state } = await serviceForTest()
  const anna = await join('anna')
  const { id } = (await anna.call('POST', '/map-events', jam)).body.event
  const mine = async () => (await anna.call('GET', '/map-events/my')).body.events
  expect(await mine()).toMatchObject([{ id, is_active: true }])

  // An event counts as active only while its end is later than now, so setting the end to now is
  // enough.
  state.mapEvents.get(id)!.expires_at = new Date().toISOString()

  expect(await mine()).toEqual([])
  for (const path of [`/map-events/${id}`, `/map-events/${id}/comments`]) {
    expect((await call('GET', path)).status).toBe(404)
  }
  // Even the reporter gets 404 here, because the event is looked up before anybody's rights are.
  expect((await anna.call('DELETE', `/map-events/${id}`)).status).toBe(404)
})

it('counts one vote of each person, and ends what most of them deny', async () => {
  const { join } = await serviceForTest()
  const [anna, igor, olga, pavel] = [
    await join('anna'),
    await join('igor'),
    await join('olga'),
    await join('pavel'),
  ]
  const { id } = (await anna.call('POST', '/map-events', jam)).body.event
  // Takes away the news of the creation, so that what follows is about votes.
  await pavel.heard()
  // Gives the two counts as [confirmations, reports], or the status when the vote is refused.
  const vote = async (who: typeof anna, vote_type: string) => {
    const { status, body } = await who.call('POST', `/map-events/${id}/vote`, { vote_type })
    return status === 200 ? [body.confirmations, body.reports] : status
  }

  // Reporters can't vote on their own events.
  expect(await vote(anna, 'confirm')).toBe(403)
  expect(await vote(igor, 'confirm')).toEqual([1, 0])
  expect(await vote(olga, 'report')).toEqual([1, 1])
  // Igor changes his mind: his confirmation is taken back and a report added, so [1, 1] becomes
  // [0, 2]. Saying the same again changes nothing.
  expect(await vote(igor, 'report')).toEqual([0, 2])
  expect(await vote(igor, 'report')).toEqual([0, 2])
  // The third report against no confirmations ends the event, so the next vote finds none.
  expect(await vote(pavel, 'report')).toEqual([0, 3])
  expect(await vote(pavel, 'report')).toBe(404)
  expect((await pavel.heard()).at(-1)).toEqual([
    'mapEvent:voted',
    { id, is_active: false, confirmations: 0, reports: 3 },
  ])
})

it('lets only the reporter take an event back, and tells everybody', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  const { id } = (await anna.call('POST', '/map-events', jam)).body.event
  // Empties what Igor has heard, since the check below expects the deletion alone.
  await igor.heard()

  // A refusal must leave the event in place, or the reporter's own request next would fail.
  expect((await igor.call('DELETE', `/map-events/${id}`)).status).toBe(403)
  expect((await anna.call('DELETE', `/map-events/${id}`)).body).toEqual({ success: true })

  expect(await igor.heard()).toEqual([['mapEvent:deleted', { ids: [id] }]])
  expect((await igor.call('GET', `/map-events/${id}`)).status).toBe(404)
})

it('keeps what people say about an event, the oldest first', async () => {
  const { join, call, state } = await serviceForTest()
  const olga = await join('olga')
  // This event already has two comments, which must come before the new one.
  const accident = [...state.mapEvents.values()].find(event => event.event_type === 'accident')!
  const path = `/map-events/${accident.id}/comments`

  const { comment } = (await olga.call('POST', path, { message: ' Спасибо! ' })).body
  // Spaces alone are trimmed to nothing and refused. The list below has exactly three comments, so
  // the refused one wasn't kept.
  expect((await olga.call('POST', path, { message: ' ' })).status).toBe(400)

  expect(comment).toEqual({
    id: expect.any(String),
    user_id: olga.id,
    full_name: 'Ольга Литвин',
    avatar_url: null,
    message: 'Спасибо!',
    created_at: expect.any(String),
  })
  expect((await call('GET', path)).body.comments).toMatchObject([
    { message: 'Уже разъезжаются.' },
    { message: 'Стояла там десять минут.' },
    comment,
  ])
})
