import * as v from 'valibot'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { STORE_PERSISTENCE_PREFIX } from '@/server/storePersistence'
import type { AssistanceCase } from './caseContracts'
import { CASE_DANGER_STATUSES, CASE_KINDS, CaseFacts, type AssistanceCaseFacts } from './caseFacts'

/** The fields of the form, in the order in which two of them are compared. */
const CaseForm = v.object({
  kind: v.picklist(CASE_KINDS),
  description: v.string(),
  city: v.string(),
  vehicle: v.string(),
  danger_status: v.picklist(CASE_DANGER_STATUSES),
})
export type CaseForm = v.InferOutput<typeof CaseForm>

/** What has been sent and not confirmed; a new case has a key. */
const Sent = v.object({ facts: CaseFacts, key: v.nullable(v.string()) })
export type SentCase = v.InferOutput<typeof Sent>

const CaseDraft = v.object({
  /** Null for a new case. */
  id: v.nullable(v.string()),
  /** The one that somebody has begun to change. */
  version: v.number(),
  before: CaseForm,
  written: CaseForm,
  sent: v.nullable(Sent),
})
export type CaseDraft = v.InferOutput<typeof CaseDraft>

const formOf = ({ kind, description, city, vehicle, danger_status }: AssistanceCaseFacts): CaseForm => ({
  kind,
  description,
  city: city ?? '',
  vehicle: vehicle ?? '',
  danger_status,
})
const BLANK = formOf({
  kind: 'accident',
  description: '',
  city: null,
  vehicle: null,
  danger_status: 'unknown',
})

export function beginDraft(record?: AssistanceCase): CaseDraft {
  const before = record ? formOf(record) : BLANK
  return { id: record?.id ?? null, version: record?.version ?? 0, before, written: { ...before }, sent: null }
}

const PLACE = `${STORE_PERSISTENCE_PREFIX}case`

/**
 * The draft that is being written, for the next page: phones close pages that are out of sight. It is private, and goes
 * with the sign-out.
 */
export const draftOnDevice = {
  read(): CaseDraft | null {
    const { success, output } = v.safeParse(CaseDraft, parseJson(localStore.read(PLACE)))
    return success ? output : null
  },
  write: (draft: CaseDraft) => localStore.write(PLACE, JSON.stringify(draft)),
  forget: () => localStore.remove(PLACE),
}
