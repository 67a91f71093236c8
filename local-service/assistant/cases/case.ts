/*
 * Keeps drafts and their photos in two maps of the shared state, linked by the photo's `case_id`.
 * Records are changed in place, and `version` rises with each change so that callers can tell a
 * stale copy from the current one. The last two functions turn stored records into what replies
 * may contain.
 */
import { randomUUID } from 'node:crypto'
import type { AssistanceCaseFacts } from '../../../src/assistant/cases/caseFacts'
import type { State, User } from '../../state'

/** A private draft about an incident. */
export interface AssistanceCase extends AssistanceCaseFacts {
  id: string
  user_id: string
  status: 'draft'
  /** Goes up with each change, of the photos too. */
  version: number
  created_at: string
  updated_at: string
}

export interface CasePhoto {
  id: string
  case_id: string
  width: number
  height: number
  created_at: string
  bytes: Buffer
}

const now = () => new Date().toISOString()

export function addCase(state: State, user_id: string, facts: AssistanceCaseFacts, at = now()) {
  // The facts are spread first, so the fields below win over any of the same name in them.
  const record: AssistanceCase = {
    ...facts,
    id: randomUUID(),
    user_id,
    status: 'draft',
    version: 1,
    created_at: at,
    updated_at: at,
  }
  state.assistanceCases.set(record.id, record)
  return record
}

/**
 * Changes the stored object itself, so nothing has to be put back into the map. Whoever alters a
 * case without `addPhoto` must call this.
 */
export function changed(record: AssistanceCase, at = now()) {
  record.version++
  record.updated_at = at
}

type Picture = Pick<CasePhoto, 'bytes' | 'width' | 'height'>

export function addPhoto(
  state: State,
  record: AssistanceCase,
  { bytes, width, height }: Picture,
  at = now(),
) {
  const photo = { id: randomUUID(), case_id: record.id, bytes, width, height, created_at: at }
  state.casePhotos.set(photo.id, photo)
  // A photo counts as a change of its case: a new draft at version 1 is at 2 after its first
  // photo.
  changed(record, at)
  return photo
}

/** Somebody's own case; for everybody else there is none. */
export function caseOf(state: State, user: User, id: string | undefined): AssistanceCase | undefined {
  const record = state.assistanceCases.get(id ?? '')
  return record?.user_id === user.id ? record : undefined
}

export const casesOf = (state: State, { id }: User) =>
  [...state.assistanceCases.values()].filter(({ user_id }) => user_id === id)

/** The oldest first. */
export const photosOf = (state: State, { id }: AssistanceCase) =>
  [...state.casePhotos.values()].filter(({ case_id }) => case_id === id)

/**
 * Photos are found through their case's id, so any left behind would stay in the map with no case
 * leading to them.
 */
export function deleteCase(state: State, record: AssistanceCase) {
  for (const photo of photosOf(state, record)) state.casePhotos.delete(photo.id)
  state.assistanceCases.delete(record.id)
}

// What is stored, as replies show it.

export const caseRecord = ({ user_id: _, ...record }: AssistanceCase) => ({
  ...record,
  guidance: { source: 'intake_checklist', ai_generated: false },
})

/**
 * The bytes are replaced by their size, which keeps lists small; the content has its own route.
 */
export const photoRecord = ({ id, bytes, width, height, created_at }: CasePhoto) => ({
  id,
  mime_type: 'image/jpeg',
  size: bytes.length,
  width,
  height,
  created_at,
})
