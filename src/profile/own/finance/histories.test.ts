import { expect, it } from 'vitest'
import { readCalls, readPayments } from './histories'

const call = { id: 'c1', status: 'ended', call_type: 'audio', callee: { full_name: 'Игорь' } }
const payment = { id: 7, amount: '800', paymentMethod: 'sbp' }

it.each([
  ['itself', (list: object[]) => list],
  ['in its data', (data: object[]) => ({ data })],
  ['under a name of its own', (list: object[]) => ({ success: true, calls: list, payments: list })],
])('finds calls and payments in a reply %s, whatever else stands there', (_, reply) => {
  expect(readCalls(reply([call]))).toMatchObject([{ ...call, outcome: 'not-connected' }])
  expect(readPayments(reply([payment]))).toMatchObject([{ amount: 800, payment_method: 'sbp' }])
})

it.each([
  ['without a list', { success: true }, 'INVALID'],
  ['that refuses', { success: false, data: [] }, 'REFUSED'],
])('takes a reply %s for a failure', (_, reply, reason) => {
  for (const read of [readCalls, readPayments]) expect(() => read(reply)).toThrow(reason)
})
