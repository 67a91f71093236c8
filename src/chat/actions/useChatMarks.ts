import { ref } from 'vue'
import { defineTexts } from '@/lib/texts'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { accepted } from '@/shell/loading/replies'
import { useToast } from '@/shell/toasts/useToast'
import { useChatOfTwo } from '../unified/useOpenChat'

const t = defineTexts('chatMarks', {
  isPinned: ['Чат закреплён', 'The chat is pinned'],
  isNotPinned: ['Чат откреплён', 'The chat is unpinned'],
  pinFailed: ['Не удалось изменить закрепление чата', 'The chat could not be pinned or unpinned'],
  isMuted: ['Уведомления чата выключены', 'Notifications of this chat are off'],
  isNotMuted: ['Уведомления чата включены', 'Notifications of this chat are on'],
  muteFailed: ['Не удалось изменить уведомления чата', 'The notifications of this chat could not be changed'],
})

const MARKS = {
  pin: { field: 'isPinned', toggle: apiService.pinChat, off: 'isNotPinned', failed: 'pinFailed' },
  mute: { field: 'isMuted', toggle: apiService.muteChat, off: 'isNotMuted', failed: 'muteFailed' },
} as const
type Mark = keyof typeof MARKS

/** Pins the open chat in the person's list, and silences it. The marks themselves are those of `useChatOfTwo`. */
export function useChatMarks() {
  const { conversation, isPinned, isMuted, learn } = useChatOfTwo()
  const marks = { isPinned, isMuted }
  const changing = ref<Mark | null>(null)
  const work = useLatest()

  async function toggle(mark: Mark) {
    const { id } = conversation.value ?? {}
    if (!id || changing.value) return
    const { field, toggle, off, failed } = MARKS[mark]
    const before = marks[field].value
    const tellDone = () => useToast().success(t(marks[field].value ? field : off))
    const run = work.start()
    changing.value = mark
    try {
      const { [field]: isOn } = accepted(await toggle(id))
      if (typeof isOn !== 'boolean') throw new Error(`The reply lacks ${field}`)
      if (!run.current) return
      learn({ [field]: isOn })
      tellDone()
    } catch (error) {
      logger.warn('A mark of the chat could not be changed:', error)
      if (run.current) await readAgain(id)
      if (!run.current) return
      if (marks[field].value === before) useToast().error(t(failed))
      else tellDone()
    } finally {
      changing.value = null
    }
  }

  /** The service may have changed it, and only its reply was lost: then another press would take it back. */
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
