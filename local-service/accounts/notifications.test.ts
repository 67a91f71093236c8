import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('keeps notifications until their owner has read or deleted them', async () => {
  const { join } = await serviceForTest()
  const [anna, olga] = [await join('anna'), await join('olga')]
  const list = async (query = '') => {
    const { data, count, unread_count } = (await olga.call('GET', `/notifications${query}`)).body
    return { ids: data.map(({ id }: { id: string }) => id), count, unread_count }
  }
  const [newest, oldest] = (await list()).ids
  expect((await anna.call('PUT', `/notifications/${newest}/read`)).status).toBe(403)

  await olga.call('PUT', `/notifications/${newest}/read`)
  expect(await list('?unread_only=true')).toEqual({ ids: [oldest], count: 1, unread_count: 1 })
  await olga.call('DELETE', `/notifications/${newest}`)
  await olga.call('PUT', '/notifications/read-all')
  expect(await list()).toEqual({ ids: [oldest], count: 1, unread_count: 0 })
})
