import { defineTexts } from '@/lib/texts'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'

const t = defineTexts('chatMarks', {
  pinFailed: ['Не удалось изменить закрепление чата', 'The chat could not be pinned or unpinned'],
  muteFailed: ['Не удалось изменить уведомления чата', 'Notifications for this chat could not be changed'],
})

/** What people set for a chat in their own list: that it stays at the top, and that it makes no sound. */
export const CHAT_MARKS = {
  pin: { field: 'isPinned', toggle: apiService.pinChat, failed: () => t('pinFailed') },
  mute: { field: 'isMuted', toggle: apiService.muteChat, failed: () => t('muteFailed') },
} as const
export type ChatMark = keyof typeof CHAT_MARKS

/**
 * Gives the new state. After a failure it may have changed all the same, when only the reply was lost: ask what holds
 * before anybody presses again and takes it back.
 */
export async function toggleMark(mark: ChatMark, chatId: string, check = accepted): Promise<boolean> {
  const { field, toggle } = CHAT_MARKS[mark]
  const { [field]: isOn } = check(await toggle(chatId))
  if (typeof isOn !== 'boolean') throw new Error(`The reply lacks ${field}`)
  return isOn
}
