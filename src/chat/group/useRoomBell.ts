import { ref } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { mergedFields } from '@/server/api/replies'
import { updateChat } from '@/server/device/chatCache'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { ChangeRoom, GroupRoom } from './groupContracts'
import t from './groupTexts'

/** Whether a room sends notifications. What the service confirms goes to that room, open or not. */
export function useRoomBell(room: () => GroupRoom, change: ChangeRoom) {
  const isChanging = ref(false)

  async function toggle() {
    if (isChanging.value) return
    const { id, city_name, isMuted } = room()
    const [setMuted, kind] = city_name
      ? ([apiService.setCityChatMuted, 'city'] as const)
      : ([apiService.setGlobalChatMuted, 'global'] as const)
    const muted = !isMuted
    // Begun here, it doesn't end with the screen, but with the sign-in.
    const work = useLatest()
    const run = work.start()
    isChanging.value = true
    try {
      const reply = mergedFields(await setMuted(id, muted))
      if (!run.current) return
      if ((reply.isMuted ?? muted) !== muted) return void useToast().error(t('notificationsContractError'))
      const marks = { isMuted: muted, notifications_muted: muted }
      change(id, marks)
      updateChat({ id, ...marks }).catch(error => logger.warn('A silenced room could not be kept:', error))
      useToast().success(t(`${kind}.${muted ? 'notificationsDisabled' : 'notificationsEnabled'}`))
    } catch (error) {
      logger.warn('The notifications of a room could not be changed:', error)
      if (run.current) useToast().error(t('notificationsError'))
    } finally {
      work.end()
      isChanging.value = false
    }
  }
  return { isChanging, toggle }
}
