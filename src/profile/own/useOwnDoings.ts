import { computed } from 'vue'
import { readChatRows } from '@/chat/lists/chatList'
import { readHelpRequests } from '@/requests/helpRequestContract'
import { parseMyHelps } from '@/requests/history/myHelpsContract'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { useRefreshingLoad } from '@/shell/loading/useRefreshingLoad'
import t from './ownTexts'

/** What the person has asked for, done and written. Each list comes when it comes; a figure needs its own only. */
export function useOwnDoings() {
  const ownerId = useOwnerId()
  const failed = () => t('activity.loadError')

  const requests = useRefreshingLoad(
    async run => readHelpRequests(await apiService.getMyRequests(run)),
    failed,
  )
  const helps = useRefreshingLoad(
    async run => parseMyHelps(await apiService.getMyResponses('accepted', run), ownerId.value ?? ''),
    failed,
  )
  const chats = useRefreshingLoad(
    async run => readChatRows(readReplyList(await apiService.getMyChats(run))),
    failed,
  )

  useSocketEvents({ 'helpRequest:completed': () => Promise.all([requests.load(), helps.load()]) })

  const all = computed(
    () =>
      requests.content.value && helps.content.value && [...requests.content.value, ...helps.content.value],
  )
  /** A figure is missing until it is known. */
  const figures = computed(() => ({
    myRequests: requests.content.value?.length,
    myHelps: helps.content.value?.length,
    chats: chats.content.value?.length,
    total: all.value?.length,
    completed: all.value?.filter(({ status }) => status === 'completed').length,
  }))
  return { requests, figures }
}
export type OwnDoings = ReturnType<typeof useOwnDoings>
