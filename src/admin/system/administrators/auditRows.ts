import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { asRecord, isRecord } from '@/lib/unknown'
import { redactMcpDetails } from '../../mcp/contracts/redactMcpDetails'

const MOST_ROWS = 50
const MOST_DETAILS = 20

/** Anything in one line of at most so many characters. */
function inOneLine(value: unknown, most = 320): string {
  const text = typeof value === 'string' ? value : (JSON.stringify(value) ?? '')
  const line = text.replace(/\s+/g, ' ').trim()
  return line.length > most ? `${line.slice(0, most - 1)}…` : line
}

const Feed = defineContract(
  'ADMIN_AUDIT_INVALID',
  object({
    activity: v.pipe(
      v.array(v.unknown()),
      v.transform(entries => entries.slice(0, MOST_ROWS)),
      v.array(v.custom<Record<string, unknown>>(isRecord)),
    ),
  }),
)

/** What administrators have done lately, without the secrets that its details may hold. */
export const parseAuditRows = (reply: unknown) => Feed.read(reply).activity.map(auditRow)
export type AuditRow = ReturnType<typeof auditRow>

function auditRow(entry: Record<string, unknown>, place: number) {
  const timestamp = entry.created_at ?? entry.createdAt
  const details = asRecord(entry.details)
  return {
    id: String(entry.id ?? `${String(timestamp ?? 'audit')}-${place}`),
    timestamp,
    adminId: inOneLine(entry.admin_id ?? ''),
    isByAdmin: entry.actor_type === 'admin',
    action: inOneLine(entry.action ?? '', 160),
    details: detailsIn(details),
    hasFailed: details.outcome === 'failure',
  }
}

function detailsIn(details: Record<string, unknown>): string {
  const shown = Object.entries(details).slice(0, MOST_DETAILS)
  // The texts are cut before: what hides the secrets cuts them, too, but doesn't show it.
  const cut = shown.map(([name, value]) => [name, typeof value === 'string' ? inOneLine(value) : value])
  return Object.entries(asRecord(redactMcpDetails(Object.fromEntries(cut))))
    .map(([name, value]) => `${inOneLine(name, 80)}: ${inOneLine(value)}`)
    .join(', ')
}
