import { codedError } from '@/lib/codedError'
import { isRecord } from '@/lib/unknown'

const DEEPEST = 8
const MOST_VALUES = 500
const MOST_BYTES = 16_384
const LONGEST_NAME = 120

export type McpOperationInput = Record<string, unknown>

export const INPUT_REFUSED = 'MCP_OPERATION_INPUT_INVALID'
const refused = () => codedError(INPUT_REFUSED)

/**
 * With what an operation is called, exactly as an administrator approves it: nothing in it may go unseen. So two names
 * that look the same are refused, and a member is kept whatever it is called.
 */
export function normalizeMcpOperationInput(input: unknown): McpOperationInput {
  if (!isRecord(input)) throw refused()
  let values = 0

  function copy(value: unknown, depth: number): unknown {
    if (++values > MOST_VALUES || depth > DEEPEST) throw refused()
    if (value === null || ['string', 'boolean'].includes(typeof value) || Number.isFinite(value)) return value
    if (Array.isArray(value)) return value.map(item => copy(item, depth + 1))
    if (!isRecord(value)) throw refused()
    return copyMembers(value, depth)
  }
  function copyMembers(record: McpOperationInput, depth: number): McpOperationInput {
    const members = Object.entries(record).map(
      ([name, member]) => [name.trim(), copy(member, depth + 1)] as const,
    )
    const names = new Set(members.map(([name]) => name))
    if (names.size < members.length) throw refused()
    if ([...names].some(name => !name || name.length > LONGEST_NAME)) throw refused()
    return Object.fromEntries(members)
  }

  const normalized = copy(input, 0) as McpOperationInput
  if (new TextEncoder().encode(JSON.stringify(normalized)).length > MOST_BYTES) throw refused()
  return normalized
}
