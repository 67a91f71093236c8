import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { apiService } from '@/server/api/apiService'
import { holdLine } from '@/server/live/testLine'
import { wsService } from '@/server/live/wsService'
import UnifiedChatView from './UnifiedChatView.vue'

it('loads its request anew for its own news only, and once for many', async () => {
  vi.useFakeTimers()
  const load = vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: false })
  vi.spyOn(console, 'warn').mockReturnValue()
  const line = holdLine()
  wsService.connect('Anna')
  await vi.advanceTimersByTimeAsync(100)
  line.accept()
  const routes = [
    { path: '/:path(.*)', component: {} },
    { path: '/chat/:requestId', component: {} },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/chat/r1')
  const view = mount(UnifiedChatView, { props: { chatType: 'request' }, global: { plugins: [router] } })

  const loadsAfter = async (...requestIds: string[]) => {
    load.mockClear()
    for (const helpRequestId of requestIds) line.tell('helpRequest:statusChanged', { helpRequestId })
    await vi.advanceTimersByTimeAsync(1000)
    return load.mock.calls.length
  }
  expect(await loadsAfter('r2', 'r3')).toBe(0)
  expect(await loadsAfter('r1', 'r2', 'r1')).toBe(1)

  view.unmount()
  wsService.disconnect()
  vi.useRealTimers()
})
