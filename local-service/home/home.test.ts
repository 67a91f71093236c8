import { expect, it } from 'vitest'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'

const ids = (records: { id: unknown }[]) => records.map(({ id }) => id)

it('counts for everybody who is there and what they do', async () => {
  const { call, state } = await serviceForTest()
  state.users.get(idOf('sergey'))!.is_active = false
  const { body } = await call('GET', '/stats/public')
  expect(body).toEqual({
    success: true,
    totalUsers: 5,
    helpersOnline: 2,
    activeRequests: 1,
    completedHelps: 39,
  })
})

it('names the helpers who are ready, and until half an hour later those who have gone', async () => {
  const { join, state } = await serviceForTest()
  const anna = await join('anna')
  const gone = (key: 'igor' | 'dmitry', minutes: number) =>
    Object.assign(state.users.get(idOf(key))!, {
      is_online: false,
      last_seen: new Date(Date.now() - minutes * 60_000).toISOString(),
    })
  gone('igor', 10)
  gone('dmitry', 31)

  const { body } = await anna.call('GET', '/users/online-helpers')
  expect(ids(body.helpers)).toEqual([idOf('sergey'), idOf('igor')])
  expect(body).toMatchObject({ count: 2, online_count: 1, recently_offline_count: 1 })
  expect(body.helpers[1].skills).toEqual(['battery_jump', 'towing', 'minor_repair'])

  await anna.call('POST', `/friends/${idOf('igor')}/block`)
  expect(ids((await anna.call('GET', '/users/online-helpers')).body.helpers)).toEqual([idOf('sergey')])
})

it('pages through everybody', async () => {
  const { join } = await serviceForTest()
  const anna = await join('anna')
  const { body } = await anna.call('GET', '/users/all?limit=4&offset=4')
  expect(ids(body.users)).toEqual([idOf('sergey'), idOf('pavel')])
  expect((await anna.call('GET', '/users/all?limit=101')).status).toBe(400)
})

it('gives out what is published, the latest first, with pictures and films that can be loaded', async () => {
  const { call, origin } = await serviceForTest()
  const { articles } = (await call('GET', '/articles/published?limit=10&view=dashboard')).body
  expect(ids(articles)).toEqual([3, 1, 2, 4, 5])
  const [film, picture] = await Promise.all(
    [articles[1].video_url, articles[1].image_urls[1]].map(address => fetch(origin + address)),
  )
  expect(film!.headers.get('Content-Type')).toBe('video/webm')
  expect(picture!.headers.get('Content-Type')).toBe('image/svg+xml')

  expect((await call('GET', '/articles/2')).body.article).toMatchObject({ id: 2, status: 'published' })
  for (const id of ['6', '02', '99', 'x']) expect((await call('GET', `/articles/${id}`)).status).toBe(404)
})

it('keeps hidden blocks back', async () => {
  const { join } = await serviceForTest()
  const { blocks } = (await (await join('anna')).call('GET', '/dashboard-blocks/active')).body
  expect([blocks.ads.length, blocks.tips.length, blocks.partners.length]).toEqual([1, 2, 1])
})
