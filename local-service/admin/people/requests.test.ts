import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import type { HelpRequest } from '../../state'
import { serviceForTest } from '../../testing'

/** Anna's request, to which Igor is on the way; Sergey has offered help, too. */
async function helpUnderWay() {
  const { state, join, administrate } = await serviceForTest()
  const [anna, igor, sergey] = [await join('anna'), await join('igor'), await join('sergey')]
  const wish = { problem_type: 'tire', description: 'Пробито колесо, запаски нет.', amount: 700 }
  const { body } = await anna.call('POST', '/help-requests', { ...wish, latitude: 54.7, longitude: 20.5 })
  const { id } = body.data as HelpRequest
  const offers = [igor, sergey].map(helper =>
    helper.call('POST', `/requests/${id}/responses`, { message: 'Буду через 10 минут.' }),
  )
  const [offer] = await Promise.all(offers)
  await anna.call('POST', `/responses/${offer!.body.data.id}/accept`)
  await igor.call('POST', `/help-requests/${id}/start-route`)
  for (const person of [anna, igor, sergey]) await person.heard()
  return { state, id, anna, igor, sergey, operate: await administrate('nina') }
}

it('finds requests by what they say, where they are and who has made them', async () => {
  const { administrate } = await serviceForTest()
  const operate = await administrate('nina')
  const find = async (query: string) => {
    const { body } = await operate('GET', `/admin/requests?${query}`)
    const { requests, pagination, summary } = body
    return [requests.map(({ user }: { user: { full_name: string } }) => user.full_name), pagination, summary]
  }
  const summary = { total: 2, byStatus: expect.objectContaining({ active: 1, completed: 1 }) }
  const page = (total: number, limit = 50) => ({ total, page: 1, limit, pages: total && 1 })
  expect(await find('')).toEqual([['Ольга Литвин', 'Анна Соколова'], page(2), summary])
  expect(await find('search=соколова')).toEqual([['Анна Соколова'], page(1), summary])
  expect(await find('search=проспект МИРА&status=active')).toEqual([[], page(0), summary])
  expect(await find('page=3&limit=1')).toEqual([[], { total: 2, page: 3, limit: 1, pages: 2 }, summary])
})

it('changes what an operator has changed, and refuses what is no request any more', async () => {
  const { id, sergey, operate } = await helpUnderWay()
  const put = async (fields: object) => {
    const { status, body } = await operate('PUT', `/admin/requests/${id}`, fields)
    return [status, body.code ?? body.request]
  }
  const request = { id, problem_type: 'tire', amount: 900, status: 'in_progress' }
  expect(await put({ amount: 900 })).toMatchObject([200, request])
  expect(await sergey.heard()).toMatchObject([['helpRequest:statusChanged', { helpRequestId: id }]])
  expect(await put({ description: 'Коротко' })).toEqual([400, 'VALIDATION_FAILED'])
  expect(await put({ problem_type: 'hunger' })).toEqual([400, 'VALIDATION_FAILED'])
  expect(await put({ amount: 1, status: 'cancelled' })).toEqual([400, 'AMOUNT_OUT_OF_RANGE'])
  expect(await put({ status: 'completed' })).toEqual([409, 'WRONG_STATE'])
  expect(await put({ status: 'cancelled' })).toMatchObject([200, { ...request, status: 'cancelled' }])
  expect(await put({ status: 'active' })).toEqual([409, 'WRONG_STATE'])
})

it.each([
  ['called off', 'PUT', { status: 'cancelled' }],
  ['deleted', 'DELETE', undefined],
])('tells both people at once when their request is %s', async (_, method, body) => {
  const { id, anna, igor, operate } = await helpUnderWay()
  expect((await operate(method, `/admin/requests/${id}`, body)).status).toBe(200)
  const reason = 'Отменено администратором'
  for (const person of [anna, igor]) {
    const heard = await person.heard()
    expect(heard).toContainEqual(['helpRequest:cancelled', { helpRequestId: id, reason }])
    expect(heard).toContainEqual([
      'notification',
      expect.objectContaining({ type: 'help_request_cancelled', body: reason }),
    ])
  }
})

it('leaves nothing that breaks when a request is deleted', async () => {
  const { state, id, anna, igor, sergey, operate } = await helpUnderWay()
  await anna.call('POST', `/help-requests/${id}/complete`)
  await anna.call('POST', '/payments/sbp/create', { help_request_id: id, amount: 700 })
  await operate('DELETE', `/admin/requests/${id}`)
  expect(await sergey.heard()).toContainEqual(['helpRequest:removed', { helpRequestId: id }])

  const [chat] = [...state.chats.values()].filter(chat => chat.help_request_id === id)
  const paths = [
    '/help-requests',
    '/help-requests/my',
    '/responses/my',
    '/chats/my',
    '/chats/direct',
    `/chats/${chat!.id}/direct`,
    '/notifications',
    '/payments',
    '/calls/history',
    `/ratings/user/${idOf('igor')}`,
    '/stats/user',
  ]
  for (const person of [anna, igor]) {
    const replies = await Promise.all(paths.map(path => person.call('GET', path)))
    expect(replies.map(({ status }, index) => [paths[index], status])).toEqual(paths.map(path => [path, 200]))
  }
})
