import { expect, it } from 'vitest'
import { parseSettlementSnapshot } from '../../../src/admin/system/finance/settlementSnapshot'
import { idOf } from '../../demo'
import { plantCrowd } from '../../testControls/crowd'
import { serviceForTest } from '../../testing'

const pathOf = ({ id }: { id: string }) => `/admin/settlements/${id}/reconcile`
const proof = { confirmed: true, external_reference: ' СБП-2026/1042 ' }

it('adds up ten thousand settlements to the kopeck, and lists the newest of them', async () => {
  const { administrate, state } = await serviceForTest()
  plantCrowd(state, 10_000)
  const ask = await administrate()
  const { stats, settlements, settlementsTruncated } = parseSettlementSnapshot(
    (await ask('GET', '/admin/finance?period=all')).body,
  )
  // By their digits, as people add.
  const kopecks = [...state.ledgerPayments.values()]
    .filter(({ status }) => status === 'completed')
    .map(({ amount }) => BigInt(amount.toFixed(2).replace('.', '')))
    .reduce((sum, amount) => sum + amount)
  expect(stats.settlementVolume.toFixed(2).replace('.', '')).toBe(String(kopecks))
  expect(stats.completedSettlements).toBe(10_004)
  expect([settlements.length, settlementsTruncated]).toEqual([500, true])
  expect(settlements[0]!.created_at > settlements[499]!.created_at).toBe(true)
})

it('counts what belongs to a period, also what drivers have paid each other', async () => {
  const { administrate, join, state } = await serviceForTest()
  const anna = await join('anna')
  const finished = [...state.requests.values()].find(({ status }) => status === 'completed')!
  const transfer = { help_request_id: finished.id, amount: 800 }
  const { data: payment } = (await anna.call('POST', '/payments/sbp/create', transfer)).body

  const ask = await administrate()
  const figures = async (period: string) => {
    const { stats } = (await ask('GET', `/admin/finance?period=${period}`)).body
    return [stats.completedSettlements, stats.settlementVolume, stats.pendingSettlements]
  }
  expect(await figures('week')).toEqual([2, 3199.9, 3])
  expect(await figures('month')).toEqual([3, 3840.4, 3])
  expect(await figures('all')).toEqual([4, 5340.4, 3])
  expect((await figures('today'))[0]).toBe(1)
  expect((await ask('GET', '/admin/finance?period=year')).status).toBe(400)

  const { pendingSettlements } = (await ask('GET', '/admin/finance?period=today')).body
  const name = state.users.get(idOf('igor'))!.full_name
  expect(pendingSettlements[0]).toMatchObject({ id: payment.id, name, canReconcile: false })
  expect((await ask('POST', pathOf(payment), proof)).body.code).toBe('WRONG_STATE')
})

it('takes the number of a transfer once, whoever sends it', async () => {
  const { administrate, state } = await serviceForTest()
  const [admin, vera, kirill] = [
    await administrate(),
    await administrate('vera'),
    await administrate('kirill'),
  ]
  const { pendingSettlements } = (await admin('GET', '/admin/finance?period=all')).body
  const [ready] = pendingSettlements.filter(({ canReconcile }: { canReconcile: boolean }) => canReconcile)

  expect((await kirill('POST', pathOf(ready), proof)).status).toBe(403)
  for (const external_reference of ['СБП', 'СБП#1042', '=1+1', 'x'.repeat(101)]) {
    expect((await admin('POST', pathOf(ready), { ...proof, external_reference })).status).toBe(400)
  }
  const replies = await Promise.all([admin, admin, vera].map(ask => ask('POST', pathOf(ready), proof)))
  expect(replies.map(({ status }) => status).sort()).toEqual([200, 409, 409])
  const settled = { status: 'completed', external_reference: 'СБП-2026/1042' }
  expect(state.ledgerPayments.get(ready.id)).toMatchObject(settled)
})
