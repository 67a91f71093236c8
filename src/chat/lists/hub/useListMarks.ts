import { reactive } from 'vue'
import { acknowledged } from '@/server/api/replies'
import { useAuthStore } from '@/server/auth/authStore'
import { logger } from '@/server/logger'
import { failureText } from '@/shell/errorTexts/failureText'
import { useToast } from '@/shell/toasts/useToast'
import { CHAT_MARKS, toggleMark, type ChatMark } from '../toggleMark'
import type { ChatList } from '../useChatList'
import t from './hubTexts'

/** Both calls toggle: a second one would take back the first, also from another tab or after a return to the screen. */
const changing = reactive(new Set<string>())

/** Pins and silences the chats of a list, each by itself. */
export function useListMarks({ find, update, reload }: Pick<ChatList, 'find' | 'update' | 'reload'>) {
  const auth = useAuthStore()
  const isChanging = (mark: ChatMark, id: string) => changing.has(`${mark} ${id}`)

  async function toggle(mark: ChatMark, id: string) {
    if (isChanging(mark, id)) return
    const { field, failed } = CHAT_MARKS[mark]
    const before = Boolean(find(id)?.[field])
    const session = auth.captureAuthSession()
    changing.add(`${mark} ${id}`)
    try {
      const isOn = await toggleMark(mark, id, acknowledged)
      if (auth.isAuthSessionCurrent(session)) update(id, row => (row[field] = isOn))
    } catch (error) {
      logger.warn('A mark of a chat could not be changed:', error)
      if (!auth.isAuthSessionCurrent(session)) return
      await reload()
      if (Boolean(find(id)?.[field]) === before) {
        useToast().error(failureText(error, failed()), t('errorTitle'))
      }
    } finally {
      changing.delete(`${mark} ${id}`)
    }
  }
  return { isChanging, toggle }
}
