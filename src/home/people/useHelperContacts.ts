import { useRouter } from 'vue-router'
import { useKnownUser } from '@/accounts/useKnownUser'
import type { ReadyHelper } from '@/profile/public/userCards'
import { findDirectChat } from '@/shell/directChat'
import { useSending } from '@/shell/loading/useSending'
import { otherRooms } from '@/shell/root/otherRooms'

/** What one can do about somebody who is ready to help. Whoever has left meanwhile is led nowhere. */
export function useHelperContacts(helper: () => ReadyHelper) {
  const router = useRouter()
  const user = useKnownUser()

  const { isSending: isWriting, send: write } = useSending(
    async run => {
      const chat = await findDirectChat(helper().id, run)
      if (run.current) await router.push(chat)
    },
    () => '',
  )

  return {
    isOneself: () => helper().id === user.value?.id.toLowerCase(),
    askForHelp: () => router.push({ path: '/create-request', query: { helper_id: helper().id } }),
    isWriting,
    write: () => write(),
    canCall: Boolean(otherRooms.CallOverlay),
    call: () => window.__initiateCall?.(helper().id, 'audio'),
  }
}
