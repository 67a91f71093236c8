import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useAuthStore } from '@/server/auth/authStore'
import { testToken } from '@/server/auth/testToken'
import { useInvitationsStore } from './invitationsStore'

function restart() {
  setActivePinia(createPinia())
  return useInvitationsStore()
}

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers()
  return () => void vi.useRealTimers()
})

it('keeps one invitation of each friend to each request, also after a refusal', () => {
  const store = restart()
  const shared = { helpRequestId: 'r1', sender: { id: 'igor', name: 'Игорь' }, message: 'Выручай!' }
  store.addInvitation(shared)
  store.declineInvitation(store.invitations[0]!.id)
  store.addInvitation(shared)
  store.addInvitation({ ...shared, sender: { id: 'olga' } })
  store.addInvitation({ helpRequestId: 'r1' })
  store.addInvitation({ helpRequestId: 'r1', sender: null })
  expect(store.invitations.map(({ sender, status }) => [sender?.id, status])).toEqual([
    [undefined, 'pending'],
    ['olga', 'pending'],
    ['igor', 'declined'],
  ])
  expect(store.pendingCount).toBe(2)
  expect(restart().invitations).toEqual(store.invitations)
})

it('forgets after a day, and everything at the end of the sign-in', () => {
  restart().addInvitation({ helpRequestId: 'old' })
  vi.advanceTimersByTime(60_000)
  restart().addInvitation({ helpRequestId: 'new' })
  vi.advanceTimersByTime(24 * 60 * 60_000 - 60_000)
  const store = restart()
  expect(store.invitations).toMatchObject([{ helpRequestId: 'new' }])
  expect(localStorage.friendInvitations).not.toContain('old')
  store.clearAll()
  expect(restart().invitations).toEqual([])
})

it('starts empty when what is stored can’t be read', () => {
  const error = vi.spyOn(console, 'error').mockReturnValue()
  localStorage.friendInvitations = '[{'
  expect(restart().invitations).toEqual([])
  expect(error).toHaveBeenCalledWith('Failed to load invitations:', expect.any(SyntaxError))
})

it('keeps what friends have asked of somebody from the next person, and for them', () => {
  const store = restart()
  const auth = useAuthStore()
  auth.token = testToken({ id: 'anna' })
  store.addInvitation({ helpRequestId: 'r1' })
  expect(store.pendingCount).toBe(1)
  auth.token = testToken({ id: 'igor' })
  expect(store.pendingCount).toBe(0)
  store.addInvitation({ helpRequestId: 'r2' })
  store.declineInvitation(store.invitations[0]!.id)
  store.clearOwn()
  expect(store.invitations).toEqual([])
  auth.token = testToken({ id: 'anna' })
  expect(store.pendingCount).toBe(1)
})
