import * as v from 'valibot'
import { useRouter } from 'vue-router'
import { called, object, uuid } from '@/lib/defineContract'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import { definePublicContract } from '@/server/publicContract'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './friendsTexts'

/** The id of the chat that the service has opened, if it is the one with this person. */
export const parseDirectChatAck = (reply: unknown, userId: string): string =>
  directChatWith(userId).read(reply).chatId

const directChatWith = (userId: string) =>
  definePublicContract(
    v.message(
      object({
        success: v.literal(true),
        otherUser: v.message(object({ id: called('direct chat user', v.literal(userId)) }), 'direct chat'),
        chatId: called('direct chat identity', uuid),
      }),
      'direct chat',
    ),
  )

/** The way to write to somebody, by their id. Whoever has left meanwhile is led nowhere. */
export function useDirectChat({
  leaveFor,
  tellFailure,
}: {
  /** For screens that have something to close before. */
  leaveFor?: (path: string) => void
  /** Without it, whoever can't write to somebody is led to their profile. */
  tellFailure?: (error: unknown) => void
} = {}) {
  const router = useRouter()
  const leave = leaveFor ?? ((path: string) => router.push(path))
  const {
    isSending: isOpening,
    onItsWay,
    send,
    end,
  } = useSending<string>(
    async (run, userId) => {
      const path = await findDirectChat(userId, run, tellFailure)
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

async function findDirectChat(userId: string, run: Run, tellFailure?: (error: unknown) => void) {
  try {
    const chatId = parseDirectChatAck(await apiService.startDirectChatWithUser(userId, run), userId)
    return `/direct-chat/${chatId}`
  } catch (error) {
    if (!run.current) return
    logger.error('Error creating chat:', error)
    // One of the two has blocked the other: trying again is no help.
    if (statusOf(error) === 403) useToast().error(t('shut'), t('chat'))
    else tellFailure?.(error)
    if (!tellFailure) return `/user/${userId}`
  }
}
