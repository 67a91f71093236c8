import { fetchCallStatus } from '@/calls/callOutcomes'
import { logger } from '@/server/logger'
import { soundService } from '@/server/sounds/soundService'
import { followNotification } from '@/shell/back/followNotification'
import { normalizeNotificationNavigationPath } from '@/shell/back/notificationPath'
import {
  CALL_RINGS_MS,
  isIncomingCallPush,
  readPushData,
  targetOfPush,
  type PushMessageData,
} from '@/shell/back/pushTarget'
import { isChatNotificationSurfaceVisible } from '@/shell/notices/chatNotifications'
import { isSignedIn } from '@/shell/root/presence'
import { INCOMING_CALL_EVENT } from '@/shell/updates/criticalSession'
import { ensurePushListener } from './ensurePushListener'

/**
 * Hears the push messages that come to the open application, and the taps on notifications. The phone keeps the tap
 * that has opened the application until then.
 */
export const hearPushes = () =>
  Promise.all([
    ensurePushListener('pushNotificationActionPerformed', ({ notification }) =>
      follow(readPushData(notification.data)).catch(logger.warn),
    ),
    ensurePushListener('pushNotificationReceived', ({ data }) => announce(readPushData(data))),
  ])

async function follow(push: PushMessageData) {
  if (isIncomingCallPush(push)) {
    handOverCall(push)
    // Whoever comes too late reads in the list who has called.
    if (await fetchCallStatus(push.call_id ?? '')) return
  }
  const url = normalizeNotificationNavigationPath(targetOfPush(push))
  if (url) followNotification(url, push)
}

function announce(push: PushMessageData) {
  // Whoever has signed out without a network may still be sent something.
  if (!isSignedIn.value) return
  if (isIncomingCallPush(push)) return handOverCall(push)
  const shown = window.__appRouter?.currentRoute.value
  const isInSight = push.type === 'new_message' && shown && isChatNotificationSurfaceVisible(shown, push)
  if (!isInSight) void soundService.playNotification()
}

/** Whoever shows calls has it ring here and on the phone's own screen: at once, or as soon as they are there. */
function handOverCall({ call_id, caller_id, caller_name, caller_avatar, call_type }: PushMessageData) {
  const call = {
    callId: call_id,
    caller: { id: caller_id, full_name: caller_name, avatar_url: caller_avatar },
    callType: call_type || 'audio',
  }
  window.__pendingIncomingCall = call
  // While it waits, nothing may restart the application; and without a sign-in nobody takes it.
  setTimeout(() => {
    if (window.__pendingIncomingCall === call) delete window.__pendingIncomingCall
  }, CALL_RINGS_MS)
  window.dispatchEvent(new CustomEvent(INCOMING_CALL_EVENT, { detail: call }))
}
