/*
 * Registers the super_admin routes for the editor's cadence and its runs, both kept in the shared
 * state. Both run routes push a known run one step on through moveOn before runRecord describes
 * it, so asking again is what drives a run forward.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { uuid4 } from '../../../src/lib/defineContract'
import { refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import { beginRun, moveOn, runRecord } from './editorialRun'

const Cadence = v.object({ revision: v.string(), mode: v.picklist(['conservative', 'regular']) })
const Start = v.object({ requestId: uuid4 })

const nothing = (requestId: string, reason: string | null) => ({
  requestId,
  state: 'not_found',
  articleId: null,
  deliveries: {},
  reason,
})

/** The editor that writes about the project by itself. */
export function adminEditorial({ admin, state }: Service) {
  const owner = admin('super_admin')

  owner('GET', '/admin/project-editorial/cadence', () => state.editorialCadence)

  owner('PUT', '/admin/project-editorial/cadence', Cadence, ({ input: { revision, mode } }) => {
    // A writer has to send the revision it last read. An accepted write draws a new one, so the
    // second of two writers holding the same revision gets 409.
    if (revision !== state.editorialCadence.revision) {
      throw refusedByCode(409, 'PROJECT_EDITORIAL_CADENCE_CONFLICT', 'Частоту уже изменили')
    }
    return (state.editorialCadence = { mode, revision: randomUUID() })
  })

  owner('POST', '/admin/project-editorial/runs', Start, ({ input: { requestId } }) => {
    const known = state.editorialRuns.get(requestId)
    // A repeated requestId picks up its own run, so a retry doesn't run into the daily limit. A
    // string from beginRun is a refusal, answered as not_found with that reason.
    if (known) moveOn(state, known)
    const run = known ?? beginRun(state, requestId)
    return typeof run === 'string' ? nothing(requestId, run) : runRecord(state, run)
  })

  owner('GET', '/admin/project-editorial/runs/:id', ({ params: { id = '' } }) => {
    const run = state.editorialRuns.get(id)
    if (!run) return nothing(id, null)
    moveOn(state, run)
    return runRecord(state, run)
  })
}
