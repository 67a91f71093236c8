import { expect, it } from 'vitest'
import { normalizeExternalReference } from './externalReference'
import { buildSettlementsCsv } from './settlementsCsv'
import { parseReconcileAck, parseSettlementSnapshot } from './settlementSnapshot'

const settlementMode = 'direct_user_to_user'
const contract = {
  schemaVersion: 2,
  settlementMode,
  platformCollectsFunds: false,
  platformRole: 'record_only',
  legacyGatewayRecordsExcluded: true,
  platformCommissionPercent: 0,
  currency: 'RUB',
}
const stats = {
  settlementMode,
  settlementVolume: 640.5,
  platformCommission: 0,
  platformRevenue: 0,
  completedSettlements: 1,
  pendingSettlements: 1,
}
const created_at = '2026-01-02T03:04:05Z'
const settlement = { id: '1', amount: 640.5, currency: 'RUB', settlementMode, method: 'cash', created_at }
const completed = {
  ...settlement,
  platformCommission: 0,
  status: 'completed',
  user_name: 'Анна "Аня", Соколова',
  recipient_name: null,
}
const pending = { ...settlement, payer_confirmed: true, receiver_confirmed: true, canReconcile: true }
const reply = {
  success: true,
  contract,
  stats,
  settlements: [completed],
  pendingSettlements: [pending],
  settlementsTruncated: false,
}

it('takes settlements in any state, whatever people call themselves', () => {
  const disputed = { ...completed, status: 'disputed', user_name: '' }
  const { settlements } = parseSettlementSnapshot({ ...reply, settlements: [disputed] })
  expect(settlements).toMatchObject([{ status: 'disputed', user_name: '', recipient_name: '' }])
})

it.each([
  ['a commission', { contract: { ...contract, platformCommissionPercent: 0.5 } }],
  ['another currency', { contract: { ...contract, currency: 'EUR' } }],
  ['a revenue', { stats: { ...stats, platformRevenue: 1 } }],
  ['half a settlement', { stats: { ...stats, completedSettlements: 2.5 } }],
  ['an unknown way to pay', { settlements: [{ ...completed, method: 'card' }] }],
  ['a negative amount', { settlements: [{ ...completed, amount: -1 }] }],
  ['a confirmation too few', { pendingSettlements: [{ ...pending, receiver_confirmed: false }] }],
])('refuses a ledger with %s', (_, change) =>
  expect(() => parseSettlementSnapshot({ ...reply, ...change })).toThrow('ADMIN_FINANCE_INVALID'),
)

it('counts nothing as reconciled when money has been moved', () => {
  const moved = { success: true, settlementMode, platformTransferPerformed: true }
  expect(() => parseReconcileAck(moved)).toThrow('ADMIN_RECONCILIATION_INVALID')
})

it.each([
  [' СБП-2026/1042 ', 'СБП-2026/1042'],
  ['СБП\u00a02026\t1042', 'СБП 2026 1042'],
  ['№12', ''],
  ['СБП', ''],
  ['СБП#1042', ''],
  ['1'.repeat(101), ''],
])('takes %j for the number %j', (text, number) => expect(normalizeExternalReference(text)).toBe(number))

it('writes the ledger for bookkeeping', async () => {
  const odd = { ...completed, status: 'refunded', user_name: '=1+1', amount: 1500, created_at: 'вчера' }
  const { settlements } = parseSettlementSnapshot({ ...reply, settlements: [completed, odd] })
  expect((await buildSettlementsCsv(settlements).text()).split('\n')).toEqual([
    '"Идентификатор","Дата","Плательщик","Получатель","Согласованная сумма","Способ прямого расчёта","Статус"',
    expect.stringMatching(
      /^"1","2 янв\. 2026 г\., .+","Анна ""Аня"", Соколова","","640\.5","Наличные","Подтверждён"$/,
    ),
    `"1","Не указано","'=1+1","","1500","Наличные","Возвращён"`,
    '',
  ])
})
