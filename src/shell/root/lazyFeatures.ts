import type { Component } from 'vue'
import type { RouteLocation, RouteLocationRaw } from 'vue-router'
import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import type { Person } from '@/server/person'
import { onDemand } from './onDemand'
import { waitUntilIdle } from './waitUntilIdle'

/** What the features add to every screen and to the start, each loaded when it is first needed. */
export const lazyFeatures: {
  NavigationHeader: ReturnType<typeof onDemand>
  /** Whether it's open is its `open`. */
  QuickRequestDialog: Component
  /** Changes the person's name and phone number. Whether it's open is its `open`. */
  ProfileEditDialog: Component
  /** Offers `initiateCall`. */
  CallOverlay: Component
  friends: () => Promise<{ fetchFriends(): Promise<Person[]> }>
  /** Whether what a notice has told of a request still holds. */
  responseNews: () => Promise<ResponseNews>
  /** Who has chosen the person as their helper, and waits for them. */
  awaiting: () => Promise<Awaiting>
  /** Whether the person may be asked to help, and whether they drive to somebody. */
  freeToHelp: () => Promise<
    Record<'checkFreeToHelp' | 'checkDriving', (options: { signal: AbortSignal }) => Promise<boolean>>
  >
  /** Leads administrators to what their rights cover. */
  adminGuard: () => Promise<AdminGuard>
  /** Sends the messages that wait on the device. */
  messageOutbox: () => Promise<MessageOutbox>
  /** Takes back the notices of chats in which nothing is unread any more. */
  chatsRead: (chatIds: readonly string[] | 'all', knownAt?: number) => void
  /** Takes back the calls for help of whoever isn't among these open requests any more. */
  openRequestsKnown: (requestIds: readonly string[], knownAt: number) => void
  /** Takes back the notices of notifications that have been read. */
  notificationsRead: (ids: readonly string[]) => void
  /** Hears of push messages to the phone, and of taps on their notifications. */
  phonePushes: () => Promise<{ hearPushes(): Promise<unknown> }>
  /** Sends positions again after the phone has ended the application during a drive; false when it couldn't. */
  interruptedDrive: () => Promise<{ resumeInterruptedPositions(): Promise<boolean> }>
} = {
  NavigationHeader: onDemand(() => import('@/accounts/header/NavigationHeader.vue')),
  QuickRequestDialog: onDemand(async () => {
    await waitUntilIdle()
    return import('@/requests/sos/QuickRequestDialog.vue')
  }),
  ProfileEditDialog: onDemand(() => import('@/profile/own/identity/ProfileEditDialog.vue')),
  CallOverlay: onDemand(() => import('@/calls/CallOverlay.vue')),
  friends: () => import('@/friends/fetchFriends'),
  responseNews: () => import('@/requests/responses/responseNews'),
  awaiting: () => import('@/requests/responses/fetchRequestsToSetOutFor'),
  freeToHelp: () => import('@/requests/waiting/freeToHelp'),
  adminGuard: () => import('@/admin/access/adminGuard'),
  messageOutbox: () => import('@/chat/outbox/messageOutbox'),
  chatsRead(chatIds, knownAt = Date.now()) {
    takeBack(notices => notices.closeChatNotices(chatIds, knownAt))
  },
  openRequestsKnown: (requestIds, knownAt) =>
    takeBack(notices => notices.closeSettledCalls(requestIds, knownAt)),
  notificationsRead: ids => takeBack(notices => notices.closeReadNotices(ids)),
  phonePushes: () => import('@/push/native/hearPushes'),
  interruptedDrive: () => import('@/navigation/interruptedDrive'),
}

interface ShownNotices {
  closeChatNotices(chatIds: readonly string[] | 'all', knownAt: number): Promise<void>
  closeSettledCalls(openRequestIds: readonly string[], knownAt: number): Promise<void>
  closeReadNotices(notificationIds: readonly string[]): Promise<void>
}

function takeBack(close: (notices: ShownNotices) => Promise<void>) {
  if (!isNativeShell() && !areNotificationsAllowed()) return
  const report = (failure: unknown) => logger.warn('Notices could not be taken back:', failure)
  import('@/push/shownNotices').then(close).catch(report)
}

interface ResponseNews {
  checkOfferOpen(requestId: string, responseId?: string): Promise<boolean>
  checkHelpComing(requestId: string): Promise<boolean>
}

interface Awaiting {
  fetchRequestsToSetOutFor(options: {
    signal: AbortSignal
  }): Promise<{ id: string; problem_type: string; user?: Pick<Person, 'full_name'> | null }[]>
}

interface MessageOutbox {
  processMessageOutbox(ownerUserId: string, options: { force?: boolean }): Promise<unknown>
}

interface AdminGuard {
  guardAdminRoute(to: RouteLocation): Promise<RouteLocationRaw | true>
}
