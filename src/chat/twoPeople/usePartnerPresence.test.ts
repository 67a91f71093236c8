import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { usePartnerPresence } from './usePartnerPresence'

const news = vi.hoisted(() => ({ hear: (_news: object) => {} }))
vi.mock('@/friends/presence/usePresenceNews', () => ({
  usePresenceNews: (hear: typeof news.hear) => (news.hear = hear),
}))

it('notes one look into the chat, however often the partner comes and goes', async () => {
  const visitChat = vi.spyOn(apiService, 'visitChat').mockResolvedValue({ success: true, partnerVisit: null })
  const [conversation, partner] = [shallowRef<object | null>(null), shallowRef<object | null>(null)]
  const screen = effectScope()
  screen.run(() => usePartnerPresence({ conversation, partner, request: ref(null) } as never))
  conversation.value = { id: 'chat' }
  partner.value = { id: 'igor', is_online: false }
  await nextTick()
  news.hear({ userId: 'igor', isOnline: true, lastSeen: new Date().toISOString() })
  await nextTick()
  screen.stop()
  expect(partner.value).toMatchObject({ is_online: true })
  expect(visitChat).toHaveBeenCalledOnce()
})
