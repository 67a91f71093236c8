import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { wsService } from '@/server/live/wsService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { usePartnerPresence } from './usePartnerPresence'

const news = vi.hoisted(() => ({ hear: (_news: object) => {} }))
vi.mock('@/friends/presence/onPresenceChange', () => ({
  onPresenceChange: (hear: typeof news.hear) => (news.hear = hear),
}))

async function open() {
  const [conversation, partner] = [shallowRef<object | null>(null), shallowRef<object | null>(null)]
  const screen = effectScope()
  const presence = screen.run(() =>
    usePartnerPresence({ conversation, partner, request: ref(null) } as never),
  )!
  conversation.value = { id: 'chat', path: 'chats', refusal: ref(null) }
  partner.value = { id: 'igor', is_online: false }
  await nextTick()
  return { ...presence, partner, close: () => screen.stop() }
}

it('notes one look into the chat, however often the partner comes and goes', async () => {
  const visitChat = vi.spyOn(apiService, 'visitChat').mockResolvedValue({ success: true, partnerVisit: null })
  const { partner, close } = await open()
  news.hear({ userId: 'igor', isOnline: true, lastSeen: new Date().toISOString() })
  await nextTick()
  close()
  expect(partner.value).toMatchObject({ is_online: true })
  expect(visitChat).toHaveBeenCalledOnce()
})

it('is shut only if its history is refused, too, and until that comes again', async () => {
  const refusal = createHttpError(403, { success: false })
  vi.spyOn(apiService, 'visitChat').mockRejectedValue(refusal)
  const getMessages = vi.spyOn(apiService, 'getMessages').mockResolvedValue({ success: true, data: [] })
  const { isShut, close } = await open()
  await vi.waitFor(() => expect(getMessages).toHaveBeenCalledOnce())
  expect(isShut.value).toBe(false)

  getMessages.mockRejectedValueOnce(refusal)
  window.dispatchEvent(new Event('focus'))
  await vi.waitFor(() => expect(isShut.value).toBe(true))
  window.dispatchEvent(new Event('focus'))
  await vi.waitFor(() => expect(isShut.value).toBe(false))
  close()
})

it('doesn’t ask again and again where every look into an open chat is refused', async () => {
  vi.useFakeTimers()
  vi.spyOn(wsService, 'isConnected', 'get').mockReturnValue(true)
  const visitChat = vi.spyOn(apiService, 'visitChat').mockRejectedValue(createHttpError(403, {}))
  const getMessages = vi.spyOn(apiService, 'getMessages').mockResolvedValue({ success: true, data: [] })
  const { isShut, close } = await open()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(isShut.value).toBe(false)
  expect(visitChat).toHaveBeenCalledOnce()
  expect(getMessages).toHaveBeenCalledOnce()
  close()
  vi.useRealTimers()
})
