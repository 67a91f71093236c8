import { onScopeDispose, ref, type UnwrapRef } from 'vue'
import { asRecord } from '@/lib/unknown'
import { protectDraft } from '@/shell/recovery/typing'
import { adminProfile, adminSignInId } from '../access/adminSession'
import { isSame } from './isSame'
import type { AdminChange, AdminChanges } from './useAdminChanges'

export interface RecordDraft<Row, Form> {
  /** As it was when the writing began; undefined for a new one. */
  record: Row
  form: Form
  /** Why it could not be saved, and the names of the fields that keep it from being sent. */
  mistake: string
  wrong: readonly string[]
}

/** What was being written when its screen was left, by author and screen. Its editor stays closed until they open it again. */
const interrupted = new Map<string, Map<unknown, unknown>>()

/**
 * What is written of the records of a list, in one editor. It stays until it is sent or closed, also while the list
 * changes, while another record is edited, and while its author has to sign in again. Something new also waits while they
 * look at another screen.
 */
export function useDrafts<Row extends { id: string | number } | undefined, Form extends object>(
  formOf: (record: Row) => Form,
) {
  type Written = RecordDraft<Row, Form>
  const shown = ref<Written | null>(null)
  const signIn = adminSignInId.value
  const place = `${adminProfile.value?.id} ${location.pathname}`
  const drafts = (interrupted.get(place) ?? new Map()) as Map<unknown, Written>
  interrupted.delete(place)
  onScopeDispose(() => {
    // Half a change of a record is forgotten with its screen: it would be sent along with the next one.
    if (signIn === adminSignInId.value)
      for (const id of drafts.keys()) if (id !== undefined) drafts.delete(id)
    interrupted.set(place, drafts)
  })
  const isWritten = ({ record, form }: Written) => !isSame(form, formOf(record))
  protectDraft(() => [...drafts.values()].some(isWritten))

  function edit(record: Row) {
    const known = drafts.get(record?.id)
    if (!known || !isWritten(known))
      drafts.set(record?.id, { record, form: formOf(record), mistake: '', wrong: [] })
    shown.value = drafts.get(record?.id)!
  }
  /** It stays in sight for copying; whoever edits the record again begins with what it says now. */
  const forget = () => drafts.delete(shown.value?.record?.id)
  function close() {
    forget()
    shown.value = null
  }

  /** What is to be sent; nothing as long as a field is wrong, which the editor then marks. */
  function read<Sent>(parse: (form: UnwrapRef<Form>) => Sent, mistake: string): Sent | undefined {
    const written = shown.value!
    Object.assign(written, { mistake: '', wrong: [] })
    try {
      return parse(written.form)
    } catch (failure) {
      Object.assign(written, { mistake, wrong: [asRecord(failure).field] })
    }
  }

  /** Sends what is written. Once the record isn't any more what it was written about, it can only be copied. */
  async function save(changes: AdminChanges, change: AdminChange) {
    const written = shown.value!
    const { holds } = change
    const isNew = !written.record
    // Whoever comes back to the screen meanwhile would take it for unsent, and send it twice.
    if (isNew) forget()
    const isSaved = await changes.make(
      Object.assign(change, {
        about: written,
        tell: (text: string) => (written.mistake = text),
        async holds() {
          const isCurrent = !holds || (await holds())
          if (!isCurrent) forget()
          return isCurrent
        },
      }),
    )
    // Back on the screen, they may be writing the next new one by now.
    if (isNew && drafts.has(undefined)) return
    if (isSaved) close()
    else if (isNew) drafts.set(undefined, written as Written)
  }
  return { draft: shown, edit, forget, close, read, save }
}
