import { is } from 'valibot'
import { time } from '@/lib/defineContract'
import { isRecord, parseJson } from '@/lib/unknown'
import { withoutBidiControls } from '@/lib/withoutBidiControls'

/** A line of the service's log, fit to be shown. */
export interface LogLine {
  id: string | number
  timestamp: string | null
  /** In capitals, as the service calls it. */
  level: string
  category: string
  /** The file that it stands in. */
  source: string
  message: string
  /** What else belongs to it; empty without any. */
  data: string
}

const LONGEST = 20_000

/** Any value as people can read it; of a very long one the beginning. */
export function readableText(value: unknown): string {
  const text = typeof value === 'string' ? value : (JSON.stringify(value, null, 2) ?? '')
  return withoutBidiControls(text.slice(0, LONGEST)) + (text.length > LONGEST ? '…' : '')
}

const word = (value: unknown, longest: number) =>
  typeof value === 'string' ? withoutBidiControls(value).trim().slice(0, longest) : ''

/** Reads whatever the service has written there: one odd line must not hide the others. */
export function readLogLine(
  raw: unknown,
  id: LogLine['id'],
  usual: Pick<LogLine, 'level' | 'category'>,
): LogLine {
  const parsed = typeof raw === 'string' ? parseJson(raw) : raw
  const line = isRecord(parsed) ? parsed : { message: raw ?? '' }
  const source = word(line.source, 64)
  const category = word(line.category, 64) || source || usual.category
  return {
    id,
    timestamp: is(time, line.timestamp) ? line.timestamp : null,
    level: word(line.level, 32).toUpperCase() || usual.level,
    category,
    source: source || category,
    message: readableText(line.message ?? line),
    data: readableText(line.data ?? ''),
  }
}
