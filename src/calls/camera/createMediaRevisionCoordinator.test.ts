import { beforeEach, expect, it } from 'vitest'
import { createSafeStorage } from '@/lib/safeStorage'
import { createMediaRevisionCoordinator } from './createMediaRevisionCoordinator'

const NOW = 1_700_000_000_000
let time = NOW
const create = (options = {}) =>
  createMediaRevisionCoordinator({ now: () => time, ownerIdentity: 'anna', ...options })

beforeEach(() => {
  localStorage.clear()
  time = NOW
})

it('counts on with the time, above what the service knows, and after the page has been opened anew', () => {
  const revisions = create()
  const next = (from = revisions) => from.createOperation('1', 'video_enabled').mediaRevision
  expect([next(), next()]).toEqual([NOW, NOW + 1])
  revisions.observeServerRevision('1', NOW + 50)
  expect(next()).toBe(NOW + 51)
  time = NOW - 1000
  expect(next(create())).toBe(NOW + 52)
  expect(next(create({ ownerIdentity: 'igor' }))).toBe(time)
})

it('counts also where nothing can be stored', () => {
  const storage = createSafeStorage(() => {
    throw new Error('Forbidden')
  })
  const revisions = create({ storage })
  const next = () => revisions.createOperation('1', 'video_enabled').mediaRevision
  expect([next(), next()]).toEqual([NOW, NOW + 1])
})

it('leaves nothing of calls that are over', () => {
  const revisions = create()
  revisions.createOperation('1', 'video_enabled')
  revisions.createOperation('2', 'video_enabled')
  revisions.release('1')
  expect(localStorage).toHaveLength(1)
  time += 3 * 60 * 60_000
  create()
  expect(localStorage).toHaveLength(0)
})

it('takes only what is newer from the other person', () => {
  const revisions = create()
  const hear = (mediaRevision?: number, operationId?: string) => {
    const { accepted, reason } = revisions.acceptRemote({
      callId: '1',
      from: 'igor',
      mediaRevision,
      operationId,
    })
    return accepted || reason
  }
  expect(hear()).toBe(true)
  expect(hear(5, 'operation-5')).toBe(true)
  expect(hear(5, 'operation-5')).toBe('duplicate')
  expect(hear(5, 'operation-6')).toBe('conflict')
  expect(hear(4, 'operation-4')).toBe('stale')
  expect(hear()).toBe('unsequenced_after_revision')
  expect(hear(6)).toBe('invalid_revision')
  expect(hear(6, 'operation-6')).toBe(true)
})
