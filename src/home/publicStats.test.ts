import { expect, it } from 'vitest'
import { readPublicStats } from './publicStats'

const figures = {
  totalUsers: 6,
  helpersOnline: 0,
  activeRequests: 1,
  completedHelps: Number.MAX_SAFE_INTEGER,
}

it('takes the figures of the service', () => {
  expect(readPublicStats({ success: true, ...figures })).toMatchObject(figures)
})

it.each([
  ['half a helper', { success: true, ...figures, helpersOnline: 2.5 }, 'helpersOnline'],
  ['less than nobody', { success: true, ...figures, totalUsers: -1 }, 'totalUsers'],
  ['a figure written as a text', { success: true, ...figures, activeRequests: '3' }, 'activeRequests'],
  ['a missing figure', { success: true, ...figures, completedHelps: undefined }, 'completedHelps'],
  ['a failure', { success: false, ...figures }, 'success'],
  ['figures in an envelope', { success: true, data: figures }, 'totalUsers'],
])('refuses %s', (_, reply, field) =>
  expect(() => readPublicStats(reply)).toThrow(`HOME_PUBLIC_STATS_INVALID: ${field}`),
)
