import { nextTick } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { speak } from '../voice/speaker'
import t from './navigatorTexts'
import type { DriveEndReason } from './requestLink'

/** Nobody stops guiding a driver without a word, nor do they look at the screen for one. */
export async function announceDriveEnd(why: DriveEndReason, { isWritten = false } = {}) {
  if (!isWritten) useToast().info(t(`request.${why}`))
  // The guidance goes first, and all that it still had to say.
  await nextTick()
  await speak(t(`request.${why}`))
}
