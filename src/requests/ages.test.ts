import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import NotificationRow from '@/accounts/notifications/page/NotificationRow.vue'
import type { HelpRequest, HelpResponse } from './helpRequest'
import RequestRow from './RequestRow.vue'
import RequestDetails from './responses/RequestDetails.vue'
import ResponseCard from './responses/ResponseCard.vue'

it('says how long ago something was for as long as it stays open', async () => {
  vi.useFakeTimers()
  const created_at = new Date().toISOString()
  const request = { created_at } as HelpRequest
  const parts = () => [
    h(RequestRow, { request }),
    h(RequestDetails, { request }),
    h(ResponseCard, { request, response: { created_at, status: 'pending' } as HelpResponse }),
    h(NotificationRow, { notification: { id: 'n', created_at }, opening: false }),
  ]
  const page = mount(parts, { global: { stubs: { RouterLink: true } } })
  const ages = () => page.text().match(/сейчас|\d+ минут назад/g)
  expect(ages()).toEqual(Array(4).fill('сейчас'))
  await vi.advanceTimersByTimeAsync(5 * 60_000)
  expect(ages()).toEqual(Array(4).fill('5 минут назад'))
  page.unmount()
  vi.useRealTimers()
})
