/*
 * Gives operators with the diagnostics right one page of all calls, sorted before it is cut, with
 * the full count beside it.
 */
import * as v from 'valibot'
import { callRecord } from '../../calls/outcome'
import { rows, rowsUpTo } from '../../fields'
import { newestFirst } from '../../requests/records'
import type { Service } from '../../service'

/**
 * The defaults are strings because query values arrive as text and pass through the same
 * conversion.
 */
const History = v.object({ limit: v.optional(rowsUpTo(100), '50'), offset: v.optional(rows, '0') })

/** Every call there was, and how well people heard each other. */
export function adminCalls({ admin, state }: Service) {
  admin('system_diagnostics')('GET', '/admin/calls/history', History, ({ input: { limit, offset } }) => ({
    calls: newestFirst(state.calls.values())
      .slice(offset, offset + limit)
      .map(call => callRecord(state, call)),
    total: state.calls.size,
    limit,
    offset,
  }))
}
