import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { localStore } from '@/lib/safeStorage'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { logger } from '@/server/logger'

const STORAGE_KEY = 'friendInvitations'
const VALID_MS = 24 * 60 * 60_000

/** What a friend sends along with a help request; only the ids are relied on. */
interface SharedRequest {
  helpRequestId?: string
  problemType?: string
  description?: string
  sender?: { id?: string; name?: string } | null
  message?: string
}

/** A friend asks to help with a request. */
export interface FriendInvitation extends SharedRequest {
  id: string
  timestamp: number
  /** Who is asked. Several people may use the device in turn, and not everybody signs out. */
  ownerId?: string | null
  status: 'pending' | 'accepted' | 'declined'
}

const isRecent = (entry: unknown): entry is FriendInvitation => {
  const { timestamp } = (entry ?? {}) as Partial<FriendInvitation>
  return typeof timestamp === 'number' && timestamp > Date.now() - VALID_MS && timestamp < Infinity
}

const isSame = (one: SharedRequest, other: SharedRequest) =>
  one.helpRequestId === other.helpRequestId && one.sender?.id === other.sender?.id

/** The invitations of friends, kept on the device for a day. */
export const useInvitationsStore = defineStore('invitations', () => {
  const ownerId = useOwnerId()
  const kept = ref<FriendInvitation[]>([])
  const invitations = computed(() =>
    kept.value.filter(({ ownerId: asked }) => !asked || asked === ownerId.value),
  )
  const pendingInvitations = computed(() => invitations.value.filter(({ status }) => status === 'pending'))
  const pendingCount = computed(() => pendingInvitations.value.length)

  function loadFromStorage() {
    const stored = localStore.read(STORAGE_KEY)
    if (!stored) return
    try {
      const entries: unknown = JSON.parse(stored)
      if (Array.isArray(entries)) keep(entries.filter(isRecent))
    } catch (error) {
      logger.error('Failed to load invitations:', error)
    }
  }

  function keep(changed: FriendInvitation[]) {
    kept.value = changed
    if (!localStore.write(STORAGE_KEY, JSON.stringify(changed))) {
      logger.error('Failed to save invitations:', 'the storage refuses them')
    }
  }

  function addInvitation(shared: SharedRequest) {
    if (invitations.value.some(invitation => isSame(invitation, shared))) return
    const { helpRequestId, problemType, description, sender, message } = shared
    const timestamp = Date.now()
    const id = `inv_${timestamp}_${Math.random().toString(36).slice(2, 11)}`
    const invitation = { id, helpRequestId, problemType, description, sender, message, timestamp }
    keep([{ ...invitation, ownerId: ownerId.value, status: 'pending' }, ...kept.value])
  }

  function answer(id: string, status: FriendInvitation['status']) {
    const invitation = invitations.value.find(invitation => invitation.id === id)
    if (!invitation) return
    invitation.status = status
    keep(kept.value)
    return invitation
  }

  loadFromStorage()
  return {
    invitations,
    pendingInvitations,
    pendingCount,
    addInvitation,
    acceptInvitation: (id: string) => answer(id, 'accepted'),
    declineInvitation: (id: string) => void answer(id, 'declined'),
    removeInvitation: (id: string) => keep(kept.value.filter(invitation => invitation.id !== id)),
    /** What its owner sees, and nobody else's. */
    clearOwn: () => keep(kept.value.filter(invitation => !invitations.value.includes(invitation))),
    clearAll: () => keep([]),
    loadFromStorage,
  }
})
