import { afterEach, expect, it, vi } from 'vitest'
import { claimAuthToken } from '@/server/auth/authStorage'
import { testToken } from '@/server/auth/testToken'
import { guidedTo } from '@/shell/root/presence'
import { isForgotten } from './forgotten'
import type { HelpRequest } from './helpRequest'

const NOW = Date.parse('2026-05-12T20:00:00Z')
const lastNight = '2026-05-11T20:00:00Z'
const justNow = '2026-05-12T19:50:00Z'

afterEach(() => {
  vi.useRealTimers()
  claimAuthToken(null)
  guidedTo.value = null
})

it.each([
  [
    'a drive that nobody has ended since last night',
    { en_route: true, en_route_started_at: lastNight },
    true,
  ],
  ['a help that was never begun', { updated_at: lastNight }, true],
  ['a drive that has begun now', { en_route: true, en_route_started_at: justNow }, false],
  ['who asked last night and was found now', { created_at: lastNight, updated_at: justNow }, false],
  [
    'whose first helper never came, and who has another one now',
    { en_route_started_at: lastNight, updated_at: justNow },
    false,
  ],
  ['a drive of which nobody knows the beginning', { en_route: true, created_at: lastNight }, false],
  ['a drive with a time that can’t be read', { en_route: true, en_route_started_at: 'вчера' }, false],
  ['who still looks for a helper', { status: 'active', updated_at: lastNight }, false],
])('%s: %o is forgotten: %s', (_, fields, expected) => {
  vi.useFakeTimers({ now: NOW })
  const request = { id: 'request', status: 'in_progress', ...fields } as HelpRequest
  expect(isForgotten(request)).toBe(expected)
})

it('is never said of a drive under way by a clock that is fast, or where somebody is guided', () => {
  const drive = { id: 'request', status: 'in_progress', en_route: true, en_route_started_at: justNow }
  vi.useFakeTimers({ now: NOW + 24 * 3_600_000 })
  claimAuthToken(testToken({ exp: NOW / 1000 + 1800 }))
  expect(isForgotten(drive as HelpRequest)).toBe(false)

  claimAuthToken(testToken())
  expect(isForgotten(drive as HelpRequest)).toBe(true)
  guidedTo.value = drive.id
  expect(isForgotten(drive as HelpRequest)).toBe(false)
})
