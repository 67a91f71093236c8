import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { defineTexts } from '@/lib/texts'
import { logger } from '@/server/logger'
import type { PhoneCall } from './callScreen'

const t = defineTexts('callNotification', {
  video: ['📹 Видеозвонок', '📹 Video call'],
  voice: ['📞 Голосовой звонок', '📞 Voice call'],
})

/** Tells of a call outside the page, where the page may. Returns how to take it back. */
export function showCallNotification({ callType, callerName }: PhoneCall) {
  if (!areNotificationsAllowed()) return
  try {
    const notification = new Notification(callType === 'video' ? t('video') : t('voice'), {
      body: callerName ?? '',
      icon: '/icons/icon-192x192.png',
      tag: 'incoming-call',
      requireInteraction: true,
    })
    return () => notification.close()
  } catch (refusal) {
    logger.warn('No notification of a call:', refusal)
  }
}
