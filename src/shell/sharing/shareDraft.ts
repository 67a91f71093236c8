import { createListeners } from '@/lib/createListeners'
import type { ForwardTargetKind } from './forwardTargets'

/** A text that waits for the chat it was meant for. */
export interface ShareDraft {
  kind: ForwardTargetKind
  /** Empty for the global chat. */
  chatId: string
  text: string
  at: number
  isSessionCurrent?: () => boolean
}

const VALID_MS = 120_000

let pending: ShareDraft | null = null
const listeners = createListeners()

export function leaveShareDraft(draft: ShareDraft) {
  pending = draft
  // After a failure the draft waits for the chat that can take it.
  listeners.tell()
}

/** Calls the listener whenever a draft is left, and returns the way to stop that. */
export const subscribeShareDraft = listeners.add

function isOurs({ isSessionCurrent }: ShareDraft): boolean {
  try {
    return !isSessionCurrent || isSessionCurrent() === true
  } catch {
    return false
  }
}

/** The text meant for this chat, once; empty when there is none. */
export function consumeShareDraft(kind: ForwardTargetKind, chatId?: string | number | null): string {
  if (pending && !isOurs(pending)) pending = null
  if (pending?.kind !== kind) return ''
  if (kind !== 'global' && pending.chatId !== String(chatId ?? '')) return ''
  const { text, at } = pending
  pending = null
  return Date.now() - at <= VALID_MS ? text : ''
}
