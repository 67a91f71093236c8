import type { State } from '../state'

export const LOG_CATEGORIES = [
  'system',
  'errors',
  'requests',
  'auth',
  'database',
  'websocket',
  'security',
] as const
export type LogCategory = (typeof LOG_CATEGORIES)[number]

/** A line of what the service notes of itself. */
export interface LogLine {
  id: string
  timestamp: string
  level: 'ERROR' | 'WARN' | 'INFO' | 'DEBUG'
  category: LogCategory
  message: string
  data?: unknown
}

export function plantServerLog(_state: State) {}
