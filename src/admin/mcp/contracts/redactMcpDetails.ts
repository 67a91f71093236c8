import { isRecord } from '@/lib/unknown'

const DEEPEST = 3
const SECRET = /\bbearer\s+\S+|mcp_[\w-]{12,}/gi
const NAME_OF_SECRET = /authorization|cookie|password|secret|token|api[_-]?key|credential|two[_-]?factor/i

/** What the log says of an action, short enough to be shown and without its secrets. */
export function redactMcpDetails(value: unknown, depth = 0): unknown {
  if (depth > DEEPEST) return '[bounded]'
  if (value === null || typeof value === 'boolean' || typeof value === 'number') return value
  if (typeof value === 'string') return value.slice(0, 320).replace(SECRET, '[redacted]')
  if (Array.isArray(value)) return value.slice(0, 20).map(item => redactMcpDetails(item, depth + 1))
  if (!isRecord(value)) return '[unsupported]'
  const shown = Object.entries(value)
    .slice(0, 30)
    .map(([name, member]) => [
      name.slice(0, 80),
      NAME_OF_SECRET.test(name) ? '[redacted]' : redactMcpDetails(member, depth + 1),
    ])
  return Object.fromEntries(shown)
}
