import { ref } from 'vue'
import { defineTexts } from '@/lib/texts'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import { CHAT_MARKS, toggleMark, type ChatMark } from '../lists/toggleMark'
import { useChatOfTwo } from './provideChatOfTwo'

const t = defineTexts('chatMarks', {
  isPinned: ['Чат закреплён', 'Chat pinned'],
  isNotPinned: ['Чат откреплён', 'Chat unpinned'],
  isMuted: ['Уведомления чата выключены', 'Notifications for this chat are off'],
  isNotMuted: ['Уведомления чата включены', 'Notifications for this chat are on'],
})
const OFF = { isPinned: 'isNotPinned', isMuted: 'isNotMuted' } as const

/** Pins the open chat in the person's list, and silences it. The marks themselves are those of `useChatOfTwo`. */
export function useChatMarks() {
  const { conversation, isPinned, isMuted, learn } = useChatOfTwo()
  const marks = { isPinned, isMuted }
  const changing = ref<ChatMark | null>(null)
  const work = useLatest()

  async function toggle(mark: ChatMark) {
    const { id } = conversation.value ?? {}
    if (!id || changing.value) return
    const { field, failed } = CHAT_MARKS[mark]
    const before = marks[field].value
    const tellDone = () => useToast().success(t(marks[field].value ? field : OFF[field]))
    const run = work.start()
    changing.value = mark
    try {
      const isOn = await toggleMark(mark, id)
      if (!run.current) return
      learn({ [field]: isOn })
      tellDone()
    } catch (error) {
      logger.warn('A mark of the chat could not be changed:', error)
      if (run.current) await readAgain(id)
      if (!run.current) return
      if (marks[field].value === before) useToast().error(failed())
      else tellDone()
    } finally {
      changing.value = null
    }
  }

  async function readAgain(id: string) {
    try {
      learn(accepted(await apiService.getDirectChat(id)).chat)
    } catch (error) {
      logger.warn('The marks of the chat could not be read again:', error)
    }
  }

  return {
    /** What is on its way. */
    changing,
    togglePinned: () => toggle('pin'),
    toggleMuted: () => toggle('mute'),
  }
}
