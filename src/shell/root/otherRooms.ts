import type { Component } from 'vue'
import { onDemand } from './onDemand'

/**
 * What other rooms add to every screen and to the start, each loaded when it is first needed. What is null hasn't
 * been built yet, and nothing stands in its place.
 */
export const otherRooms: {
  SOSButton: Component | null
  /** Offers `initiateCall`. */
  CallOverlay: Component | null
  /** Sends the messages that wait on the device. */
  messageOutbox: (() => Promise<MessageOutbox>) | null
  adminAssistantJournal: (() => Promise<AdminAssistantJournal>) | null
} = {
  SOSButton: onDemand(() => import('@/requests/sos/SOSButton.vue')),
  CallOverlay: null,
  messageOutbox: null,
  adminAssistantJournal: null,
}

interface MessageOutbox {
  processMessageOutbox(ownerUserId: string, options: { force?: boolean }): Promise<unknown>
}

interface AdminAssistantJournal {
  sweepExpiredAdminAssistantTurns(now: number): Promise<unknown>
}
