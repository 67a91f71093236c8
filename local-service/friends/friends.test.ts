import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('two people become friends, and both sides hear of it', async () => {
  const { join } = await serviceForTest()
  const [anna, pavel] = [await join('anna'), await join('pavel')]
  const annaIs = { id: anna.id, full_name: 'Анна Соколова', avatar_url: null, rating: 5 }
  const pavelIs = { id: pavel.id, full_name: 'Павел Жуков', avatar_url: null, rating: 0 }
  const counts = async (who: typeof anna) => (await who.call('GET', '/friends/count')).body.data

  const asked = await anna.call('POST', '/friends/request', { friend_id: pavel.id, message: 'Привет!' })
  const { id } = asked.body.data
  expect(asked.body.data).toEqual({ id, user_id: anna.id, friend_id: pavel.id, status: 'pending' })
  expect(await pavel.heard()).toMatchObject([
    ['friend_request_received', { sender: annaIs }],
    ['notification', { type: 'friend_request', body: 'Анна Соколова хочет добавить вас в друзья' }],
  ])
  const { body: pending } = await pavel.call('GET', '/friends/requests/pending')
  expect(pending).toMatchObject({
    count: 1,
    data: [{ id, message: 'Привет!', sender: { ...annaIs, total_helps_given: 0 } }],
  })
  expect((await anna.call('GET', '/friends/requests/sent')).body.data).toEqual([
    { id, user_id: anna.id, friend_id: pavel.id, status: 'pending', receiver: pavelIs },
  ])
  expect((await anna.call('POST', `/friends/${id}/accept`)).status).toBe(403)

  expect((await pavel.call('POST', `/friends/${id}/accept`)).body).toEqual({ success: true })

  expect((await pavel.call('POST', `/friends/${id}/accept`)).body.code).toBe('ALREADY_DONE')
  expect(await anna.heard()).toMatchObject([
    ['friend_request_accepted', { friend: pavelIs }],
    ['notification', { type: 'friend_accepted', sender: pavelIs }],
  ])
  expect(await counts(pavel)).toEqual({ friends: 1, pending_requests: 0 })
  await pavel.call('PUT', `/friends/${id}/group`, { group_name: 'Соседи' })
  const { body: friends } = await pavel.call('GET', '/friends')
  const presence = { is_online: true, last_seen: expect.any(String), is_available_to_help: false }
  expect(friends).toEqual({
    success: true,
    count: 1,
    data: [
      {
        id,
        friendship_id: id,
        group_name: 'Соседи',
        accepted_at: expect.any(String),
        friend: { ...annaIs, ...presence },
      },
    ],
  })

  await anna.call('POST', `/friends/${pavel.id}/block`)

  expect(await counts(pavel)).toEqual({ friends: 0, pending_requests: 0 })
  expect((await pavel.call('POST', '/friends/request', { friend_id: anna.id })).status).toBe(403)
  const { data: blocked } = (await anna.call('GET', '/friends/blocked')).body.data
  expect(blocked).toMatchObject([{ blocked_user: { id: pavel.id, full_name: 'Павел Жуков' } }])
})

it('hides from whoever is blocked who asks for help, and who is there', async () => {
  const { join } = await serviceForTest()
  const [anna, igor] = [await join('anna'), await join('igor')]
  await anna.call('POST', `/friends/${igor.id}/block`)
  await igor.heard()
  const wish = { problem_type: 'battery', description: 'Сел аккумулятор', amount: 700 }

  const asked = await anna.call('POST', '/help-requests', { ...wish, latitude: 54.71, longitude: 20.51 })

  const { id } = asked.body.data
  await anna.call('POST', '/sos', { latitude: 54.71, longitude: 20.51, radius: 100, message: 'Помогите' })
  expect(await igor.heard()).toEqual([])
  expect((await igor.call('GET', `/help-requests/${id}`)).status).toBe(404)
  expect((await igor.call('POST', `/requests/${id}/responses`, { message: 'Еду' })).status).toBe(404)
  const { user } = (await igor.call('GET', `/users/${anna.id}/public`)).body
  expect(user).toMatchObject({ is_online: false, last_seen: null })

  await anna.call('POST', `/friends/${igor.id}/unblock`)
  expect(await igor.heard()).toMatchObject([['chat:partnerStatus', { partnerId: anna.id, is_online: true }]])
  expect((await igor.call('POST', `/requests/${id}/responses`, { message: 'Еду' })).status).toBe(200)
  // What has begun goes on.
  await anna.call('POST', `/friends/${igor.id}/block`)
  expect((await igor.call('GET', `/help-requests/${id}`)).status).toBe(200)
})

it('are friends at once when both have asked', async () => {
  const { join } = await serviceForTest()
  const [anna, sergey] = [await join('anna'), await join('sergey')]
  const found = async () => (await anna.call('GET', '/friends/search?query=8 900 000-00-05')).body.data
  expect(await found()).toMatchObject([{ friendship_status: 'pending', is_request_sender: false }])

  const { body } = await anna.call('POST', '/friends/request', { friend_id: sergey.id, message: null })

  expect(body).toMatchObject({
    message: 'Вы теперь друзья',
    data: { user_id: sergey.id, status: 'accepted' },
  })
  expect(await found()).toMatchObject([
    { id: sergey.id, total_helps_given: 4, friendship_status: 'accepted' },
  ])
  expect((await sergey.heard()).map(([event]) => event)).toEqual(['friend_request_accepted', 'notification'])
})
