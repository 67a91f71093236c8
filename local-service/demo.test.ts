import { expect, it } from 'vitest'
import { idOf } from './demo'
import { serviceForTest } from './testing'
import { place } from './town/places'

it('the demo data lets a visitor try the main things at once', async () => {
  const { join, state } = await serviceForTest()
  const [anna, olga, sergey] = [await join('anna'), await join('olga'), await join('sergey')]
  const unread = async (who: typeof anna) => (await who.call('GET', '/notifications')).body.unread_count
  expect([await unread(olga), await unread(anna)]).toEqual([2, 1])

  const { body: waiting } = await olga.call('GET', '/help-requests/my')
  const open = waiting.data[0]
  expect(open).toMatchObject({ status: 'active', amount: 700, responses_count: 3 })
  const { responses } = (await olga.call('GET', `/requests/${open.id}/responses`)).body
  const shown = responses.map((response: { helper_name: string; status: string }) => [
    response.helper_name,
    response.status,
  ])
  expect(shown).toEqual(
    expect.arrayContaining([
      ['Игорь Мельников', 'pending'],
      ['Дмитрий Руденко', 'pending'],
      ['Сергей Кравцов', 'rejected'],
    ]),
  )

  const [finished] = (await anna.call('GET', '/help-requests/my')).body.data
  const rating = await anna.call('POST', `/ratings/help-request/${finished.id}`, { rating: 5, comment: null })
  expect(rating.body).toMatchObject({ duplicate: false, mutualRatingsComplete: true })
  const payment = { help_request_id: finished.id, amount: finished.agreed_amount }
  expect((await anna.call('POST', '/payments/sbp/create', payment)).body.data.to_user_id).toBe(idOf('igor'))

  const { latitude, longitude } = place(1)
  const wish = { problem_type: 'battery', description: 'Не заводится, нужна помощь.', amount: 500 }
  const created = await anna.call('POST', '/help-requests', {
    ...wish,
    address: 'у дома',
    latitude,
    longitude,
  })
  const { id } = created.body.data
  const offer = await sergey.call('POST', `/requests/${id}/responses`, { message: 'Еду к вам.' })
  await anna.call('POST', `/responses/${offer.body.data.id}/accept`)
  await anna.call('POST', `/help-requests/${id}/complete`)
  expect(state.users.get(sergey.id)).toMatchObject({ helper_level: 'experienced', total_helps_given: 5 })
})
