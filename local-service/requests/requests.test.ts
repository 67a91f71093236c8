/*
 * Checks how help requests are created, shown, illustrated with photos and shared, each test on
 * its own service. The tests act through the routes, but change `state` directly where a situation
 * would be tedious to reach. That works because `state` is the very data the service reads, so a
 * change counts from the next call on.
 */
import { expect, it } from 'vitest'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'

/**
 * Valid in every field; the spaces around the description are there to show that it gets trimmed.
 */
const wish = {
  problem_type: 'tire',
  description: '  Пробито колесо, нет домкрата.  ',
  amount: 500,
  latitude: 54.7,
  longitude: 20.5,
}

// Starts with everything wrong at once and clears one obstacle per round, so each reply shows
// which check comes first among those still failing. Moving a check in the service would change
// the sequence of codes.
it('names one obstacle to a new request at a time, in a fixed order', async () => {
  const { state, join } = await serviceForTest()
  const olga = await join('olga')
  const user = state.users.get(olga.id)!
  state.config.requestsPaused = true
  state.config.maxRequestsPerDay = 1
  user.phone_verified = false
  // A copy, so that repairing its fields leaves `wish` untouched for the other tests. The amount
  // starts just below the minimum of 100. At 100.001 it is above that, yet still refused for its
  // third decimal; 100.01 passes.
  const body = { ...wish, problem_type: 'flood', amount: 99.999, description: 'Колесо', latitude: 91 }

  // Each obstacle with what removes it.
  const obstacles: [code: string, remove: () => void][] = [
    ['NEW_REQUESTS_PAUSED', () => (state.config.requestsPaused = false)],
    ['PHONE_NOT_VERIFIED', () => (user.phone_verified = true)],
    ['PROBLEM_TYPE_DISABLED', () => (body.problem_type = 'tire')],
    ['AMOUNT_OUT_OF_RANGE', () => (body.amount = 100.001)],
    ['AMOUNT_OUT_OF_RANGE', () => (body.amount = 100.01)],
    ['VALIDATION_FAILED', () => (body.description = wish.description)],
    ['VALIDATION_FAILED', () => (body.latitude = 54.7)],
    ['ACTIVE_REQUEST_EXISTS', () => state.requests.forEach(request => (request.status = 'completed'))],
    ['DAILY_REQUEST_LIMIT', () => (state.config.maxRequestsPerDay = 2)],
  ]
  // The expectation comes before the removal, so each entry is tested while its own obstacle still
  // stands.
  for (const [code, remove] of obstacles) {
    expect((await olga.call('POST', '/help-requests', body)).body).toMatchObject({ success: false, code })
    remove()
  }
  // None of the refused attempts has counted towards the daily limit, or a limit of 2 would not
  // let this one through.
  expect((await olga.call('POST', '/help-requests', body)).status).toBe(200)
})

// `toEqual` fails on a null that is missing and on a field too many, so a field added to a request
// or response has to be added here as well.
it('sends every field of a request and of a response, also those without a value', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  const { body: created } = await anna.call('POST', '/help-requests', wish)
  const { id } = created.data
  // No amount is proposed, so `proposed_amount` must come back as null and not be left out.
  const offer = await igor.call('POST', `/requests/${id}/responses`, { message: 'Еду.' })
  // Read by the owner of the request, which is why the helper's phone is filled in below; the
  // helper's own reply to the offer has null there.
  const { body: received } = await anna.call('GET', `/requests/${id}/responses`)

  // The pattern accepts a random UUID, whose third group starts with 4. Both times must be
  // identical, since a new request takes them from one reading of the clock.
  expect(created.data).toEqual({
    id: expect.stringMatching(/^[\da-f]{8}-[\da-f]{4}-4/),
    user_id: anna.id,
    user: { id: anna.id, full_name: 'Анна Соколова', avatar_url: null, rating: 5 },
    status: 'active',
    problem_type: 'tire',
    description: 'Пробито колесо, нет домкрата.',
    amount: 500,
    agreed_amount: null,
    address: null,
    latitude: 54.7,
    longitude: 20.5,
    images: [],
    created_at: expect.stringMatching(/Z$/),
    updated_at: created.data.created_at,
    responses_count: 0,
    helper_id: null,
    helper: null,
    en_route: false,
    en_route_started_at: null,
    en_route_eta: null,
    en_route_distance: null,
    notified_helper_arrived: false,
    helper_marked_done: false,
    payment_completed: false,
    cancellation_reason: null,
    helper_last_lat: null,
    helper_last_lon: null,
    helper_location_updated: null,
    helper_location_accuracy: null,
    helper_location_verified: false,
    helper_location_assurance: null,
    helper_eta_minutes: null,
    helper_distance_km: null,
  })
  // The helper stands 0.013 degrees north and 0.006 east of the request, about 1.45 km and 0.39
  // km, which makes 1.5 km in a straight line.
  expect(received.responses).toEqual([
    {
      id: offer.body.data.id,
      help_request_id: id,
      helper_id: igor.id,
      helper: {
        id: igor.id,
        full_name: 'Игорь Мельников',
        avatar_url: null,
        rating: 4.9,
        phone: '+79000000002',
        completed_requests: 31,
        is_verified: true,
        car_brand: 'Renault',
        car_model: 'Duster',
        car_color: 'серый',
      },
      helper_name: 'Игорь Мельников',
      is_friend: true,
      status: 'pending',
      created_at: expect.stringMatching(/Z$/),
      message: 'Еду.',
      proposed_amount: null,
      distance_km: 1.5,
      eta_minutes: 2,
      helper_latitude: 54.713,
      helper_longitude: 20.506,
      rejection_reason: null,
    },
  ])
  // Only the owner may call the helper.
  expect(offer.body.data.helper.phone).toBeNull()
})

// Nobody joins here: the rules can be read without signing in.
it('tells everybody the rules for requests and none of the other settings', async () => {
  const { call, state } = await serviceForTest()
  // With one type left enabled, the reply must leave out the others, and also the `enabled` flag
  // itself.
  for (const type of state.config.problemTypes) type.enabled = type.value === 'fuel'
  expect((await call('GET', '/app/request-config')).body.data).toEqual({
    minAmount: 100,
    maxAmount: 100000,
    maxRequestsPerDay: 10,
    requestsPaused: false,
    problemTypes: [{ value: 'fuel', label: 'Закончилось топливо', icon: '⛽' }],
    capabilities: { responseCounterOffer: true },
  })
})

// The limit applies to the request as a whole, not to a single upload: three photos fit, three
// more would make six.
it('keeps up to five photos of a request', async () => {
  const { join } = await serviceForTest()
  const [olga, anna] = [await join('olga'), await join('anna')]
  const { body } = await olga.call('GET', '/help-requests/my')
  const path = `/upload/requests/${body.data[0].id}/images`
  const photos = (count: number, type = 'image/png') => {
    const form = new FormData()
    for (let i = 0; i < count; i++) form.append('images', new Blob(['photo'], { type }), 'photo')
    return form
  }

  const { body: added } = await olga.call('POST', path, photos(3))
  expect(added.images).toEqual(Array(3).fill({ url: expect.any(String), thumbnail_url: expect.any(String) }))
  // One refusal for each reason: too many photos, a file that is no image, and a person who
  // doesn't own the request. They run one after another, so their statuses come in a known order.
  const refused = [
    await olga.call('POST', path, photos(3)),
    await olga.call('POST', path, photos(1, 'text/html')),
    await anna.call('POST', path, photos(1)),
  ]
  expect(refused.map(({ status }) => status)).toEqual([400, 415, 403])
  // A refused upload adds nothing, not even the two photos that would still have fitted.
  expect((await olga.call('GET', '/help-requests/my')).body.data[0].images).toEqual(added.images)
})

it('lets anybody share an open request, with friends only', async () => {
  const { state, join } = await serviceForTest()
  const [olga, igor, anna] = [await join('olga'), await join('igor'), await join('anna')]
  const { body } = await olga.call('GET', '/help-requests/my')
  const { id } = body.data[0]
  const share = (who: typeof olga, ...friendIds: string[]) =>
    who.call('POST', `/help-requests/${id}/share`, { friendIds, message: 'Выручай!' })

  // The only person named is not a friend, so nobody is left to tell and the call fails instead of
  // reporting zero.
  expect((await share(olga, idOf('pavel'))).status).toBe(400)
  // Three ids come down to one recipient: the stranger is skipped without an error and the friend
  // named twice counts once.
  expect((await share(olga, idOf('pavel'), idOf('anna'), idOf('anna'))).body.notifiedCount).toBe(1)
  // The array must match in length too, so this also shows that the doubled id caused just one
  // event and one notification.
  expect(await anna.heard()).toMatchObject([
    ['request:shared', { message: 'Выручай!', sender: { id: olga.id, name: 'Ольга Литвин' } }],
    ['notification', { type: 'request_shared' }],
  ])
  // The sender doesn't own the request; while it is open, that is no obstacle.
  expect((await share(igor, idOf('anna'))).body.notifiedCount).toBe(1)
  // Set directly to skip the steps of offering and accepting. The same call that has just passed
  // is now refused with 403.
  state.requests.get(id)!.status = 'accepted'
  expect((await share(igor, idOf('anna'))).status).toBe(403)
})
