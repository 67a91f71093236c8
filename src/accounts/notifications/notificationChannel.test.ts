import { expect, it, vi } from 'vitest'
import { logger } from '@/server/logger'
import { publishNotificationRefresh, subscribeNotificationRefresh } from './notificationChannel'

it('tells everybody, also when one of them fails', () => {
  vi.spyOn(logger, 'warn').mockImplementation(() => {})
  const source = Symbol('page')
  const stop = subscribeNotificationRefresh(() => {
    throw new Error('broken')
  })
  const hear = vi.fn()
  const stopHearing = subscribeNotificationRefresh(hear)
  publishNotificationRefresh('anna', source)
  publishNotificationRefresh(undefined, source)
  stopHearing()
  publishNotificationRefresh('anna', source)
  stop()
  expect(hear.mock.calls).toEqual([[{ ownerId: 'anna', source }]])
})
