import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { usePublicProfile } from './usePublicProfile'

const told = vi.hoisted(() => ({}) as Record<string, (payload: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (events: object) => Object.assign(told, events),
}))
vi.mock('./publicProfileContract', () => ({ parsePublicProfile: (reply: object) => reply }))

const id = '00000000-0000-4000-8000-00000000000a'
const reply = { user: { id, is_online: true, last_seen: '2026-12-01T10:00:00Z' } }

it('doesn’t take somebody for present who has gone while the reply was on its way', async () => {
  let arrive!: (reply: object) => void
  const isOnline = () => profile.content.value?.user.is_online
  vi.spyOn(apiService, 'getPublicUserProfile').mockImplementation(
    () => new Promise(resolve => (arrive = resolve)),
  )
  const profile = effectScope().run(() => usePublicProfile(id))!
  told.friend_offline!({ friendId: id })
  arrive(reply)
  await vi.waitFor(() => expect(profile.state.value).toBe('ready'))
  expect(isOnline()).toBe(false)

  void profile.load()
  arrive(reply)
  await vi.waitFor(() => expect(profile.state.value).toBe('ready'))
  expect(isOnline(), 'a reply from later knows better').toBe(true)
})
