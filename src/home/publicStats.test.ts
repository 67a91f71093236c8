import { expect, it } from 'vitest'
import { PublicStats } from './publicStats'

const reply = { success: true, totalUsers: 5, helpersOnline: 3, activeRequests: 0, completedHelps: 2 }

it.each([
  ['half a helper', { ...reply, helpersOnline: 2.5 }, 'helpersOnline'],
  ['less than nobody', { ...reply, totalUsers: -1 }, 'totalUsers'],
  ['a figure as text', { ...reply, completedHelps: '3' }, 'completedHelps'],
  ['figures inside an envelope', { success: true, data: reply }, 'totalUsers'],
])('refuses %s', (_, broken, field) =>
  expect(() => PublicStats.read(broken)).toThrow(`HOME_PUBLIC_STATS_INVALID: ${field}`),
)
