import * as v from 'valibot'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { withTabLock } from '@/lib/withTabLock'
import { CASE_DRAFTS_PREFIX } from '@/server/storePersistence'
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
type CaseForm = v.InferOutput<typeof CaseForm>

/** What has been sent and not confirmed; a new case has a key. */
const Sent = v.object({ facts: CaseFacts, key: v.nullable(v.string()) })
export type UnconfirmedCase = v.InferOutput<typeof Sent>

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

export function createCaseDraft(record?: AssistanceCase): CaseDraft {
  const before = record ? formOf(record) : BLANK
  return { id: record?.id ?? null, version: record?.version ?? 0, before, written: { ...before }, sent: null }
}

/** Each page writes in a place of its own, and holds the lock of that name for as long as it lives. */
const PAGE = generateUuidV4()
void withTabLock(
  PAGE,
  () => new Promise(() => {}),
  () => {},
)
/**
 * The draft that an account is writing on this page, for the next one: phones close pages that are out of sight. It is
 * private, and goes when they sign out.
 */
export function createCaseDraftStorage(ownerId: string | null) {
  const places = `${CASE_DRAFTS_PREFIX}${ownerId}:`
  const place = places + PAGE

  function read(): CaseDraft | null {
    const { success, output } = v.safeParse(CaseDraft, parseJson(localStore.read(place)))
    return success ? output : null
  }
  return {
    read,
    write: (draft: CaseDraft) => localStore.write(place, JSON.stringify(draft)),
    forget: () => localStore.remove(place),

    /**
     * Goes on with what a closed page has left. What another tab is writing stays there: it holds its lock for longer
     * than `patience` ms.
     */
    async takeOver(isWanted: () => boolean, patience: number): Promise<CaseDraft | null> {
      for (const other of localStore.keys() ?? []) {
        if (!other.startsWith(places)) continue
        const move = async () => {
          const text = localStore.read(other)
          if (text && isWanted() && localStore.write(place, text)) localStore.remove(other)
        }
        // Where there are no locks, on some phones, there is only one page.
        const leaveAlone = () => (navigator.locks ? undefined : move())
        if (other !== place) await withTabLock(other.slice(places.length), move, leaveAlone, patience)
        const draft = read()
        if (draft) return draft
      }
      return null
    },
  }
}
