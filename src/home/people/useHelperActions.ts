import { useRouter } from 'vue-router'
import { useDirectChat } from '@/friends/useDirectChat'
import { useKnownUser } from '@/server/auth/useKnownUser'
import { callPerson } from '@/shell/root/windowEntries'
import type { ReadyHelper } from './userCards'

/** What one can do about somebody who is ready to help. */
export function useHelperActions(helper: () => ReadyHelper) {
  const router = useRouter()
  const user = useKnownUser()
  const { isOpening: isWriting, openChat } = useDirectChat()

  return {
    isOneself: () => helper().id === user.value?.id.toLowerCase(),
    askForHelp: () => router.push({ path: '/create-request', query: { helper_id: helper().id } }),
    isWriting,
    write: () => openChat(helper().id),
    call: () => callPerson(helper().id, 'audio', { callee: helper() }),
  }
}
