import type { State } from '../state'

/** What the assistant, a scheduled check or an administrator has noted, and what the owner has decided. */
export interface JournalEntry {
  id: string
  kind: 'analysis' | 'remark' | 'task' | 'digest'
  status: 'open' | 'awaiting_owner' | 'approved' | 'rejected' | 'done' | 'dismissed'
  origin: 'assistant' | 'scheduler' | 'admin'
  subjectType: 'support_ticket' | 'complaint' | 'error' | 'release' | 'general'
  subjectId: string | null
  title: string
  summary: string
  details: string | null
  evidence: unknown
  proposedReply: string | null
  ownerDecision: 'approved' | 'rejected' | 'edited' | null
  ownerDecidedAt: string | null
  deliveredAt: string | null
  resolvedAt: string | null
  resolvedNote: string | null
  createdAt: string
  updatedAt: string
}

export function plantWorkJournal(_state: State) {}
