import type { State } from '../state'

/** One error, however often it has happened. */
export interface ErrorRecord {
  id: number
  level: 'error' | 'warning' | 'info' | 'debug'
  message: string
  stack: string | null
  source: string | null
  category: string | null
  occurrenceCount: number
  firstOccurred: string
  lastOccurred: string
  resolved: boolean
  resolvedAt: string | null
  resolvedBy: number | null
  resolvedNote: string | null
}

export function plantErrors(_state: State) {}
