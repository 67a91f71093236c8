import * as v from 'valibot'
import { useRouter } from 'vue-router'
import { defineContract, object, uuid } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './friendsTexts'

/** The reply needn't name the other person, but it mustn't be about somebody else. */
const DirectChat = (userId: string) =>
  defineContract(
    'DIRECT_CHAT_INVALID',
    object({ chatId: uuid, otherUser: v.nullish(object({ id: v.optional(v.literal(userId)) })) }),
  )
export const readDirectChatId = (reply: unknown, userId: string) =>
  DirectChat(userId).read(accepted(reply)).chatId

interface Surroundings {
  /** For screens that have something to close before. */
  leaveFor?: (path: string) => void
  /** Without it, whoever can't write to somebody is led to their profile. */
  tellFailure?: (error: unknown) => void
  /** The id of the chat that the service has opened, for screens that demand more of its reply. */
  readChatId?: (reply: unknown, userId: string) => string
}

/** The way to write to somebody, by their id. Whoever has left meanwhile is led nowhere. */
export function useDirectChat(surroundings: Surroundings = {}) {
  const router = useRouter()
  const leave = surroundings.leaveFor ?? ((path: string) => router.push(path))
  const {
    isSending: isOpening,
    onItsWay,
    send,
    end,
  } = useSending<string>(
    async (run, userId) => {
      const path = await findDirectChat(userId, run, surroundings)
      if (path && run.mayLead) await leave(path)
    },
    () => '',
  )
  /** On a slow line people change their mind: whom they have pressed last counts. */
  function openChat(userId: string) {
    if (onItsWay.value !== userId) end()
    return send(userId)
  }
  return { isOpening, openingWith: onItsWay, openChat }
}

async function findDirectChat(
  userId: string,
  run: Run,
  { tellFailure, readChatId = readDirectChatId }: Surroundings,
) {
  try {
    return `/direct-chat/${readChatId(await apiService.startDirectChatWithUser(userId, run), userId)}`
  } catch (error) {
    if (!run.current) return
    logger.error('Error creating chat:', error)
    // One of the two has blocked the other: trying again is no help.
    if (statusOf(error) === 403) useToast().error(t('shut'), t('chat'))
    else tellFailure?.(error)
    if (!tellFailure) return `/user/${userId}`
  }
}
