import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { refusalCode } from '@/server/api/requestErrors'
import { useOwnerId } from '@/server/auth/useOwnerId'
import { useSending } from '@/shell/loading/useSending'
import { protectDraft } from '@/shell/recovery/typing'
import {
  CASE_VERSION_MAX,
  createCaseIdempotencyKey,
  normalizeCaseFacts,
  parseAssistanceCaseEnvelope,
  type AssistanceCase,
} from './caseContracts'
import { createCaseDraftStorage, type CaseDraft, type UnconfirmedCase } from './caseDraft'
import { caseErrorKey } from './caseErrors'
import { CaseFacts, withoutInvisible } from './caseFacts'
import { createRetryableChange } from './createRetryableChange'

const TEXTS = ['description', 'city', 'vehicle'] as const

/** What somebody writes about an incident, until the service has it for certain. */
export function useCaseForm(
  { id, version, before, written, sent }: CaseDraft,
  saved: (record: AssistanceCase) => void,
  /** Something has come of it after the form was left. */
  settledLate: () => void,
) {
  const form = reactive(written)
  const saving = createRetryableChange<UnconfirmedCase>()
  const { held, uncertain, conflict } = saving
  if (sent) saving.restore(sent)
  const isSaved = ref(false)
  const isDirty = computed(() => !isSaved.value && JSON.stringify(form) !== JSON.stringify(before))
  protectDraft(() => isDirty.value || Boolean(held.value))

  const ownerId = useOwnerId()
  const onDevice = createCaseDraftStorage(ownerId.value)
  // At once: what is sent has to be known before its answer can get lost.
  watch([form, held], keep, { flush: 'sync' })
  function keep() {
    if (!ownerId.value) return // the sign-in has ended, and what was written waits for the next one
    if (isDirty.value || held.value) onDevice.write({ id, version, before, written: form, sent: held.value })
    else onDevice.forget()
  }
  onScopeDispose(() => ownerId.value && onDevice.forget())

  const facts = computed(() => {
    const { description, city, vehicle } = form
    const texts = { description, city, vehicle }
    for (const name of TEXTS) texts[name] = withoutInvisible(texts[name])
    return { ...form, ...texts }
  })
  /** The first text that is too short or too long. */
  const wrong = computed(() => TEXTS.find(name => !v.is(CaseFacts.entries[name], facts.value[name])))
  /** Why there is nothing to save yet. */
  const blocked = computed(() => {
    if (conflict.value) return 'cases.error.conflict'
    if (uncertain.value) return null
    if (wrong.value) return 'cases.error.input'
    const isUnchanged = id && (!isDirty.value || version === CASE_VERSION_MAX)
    return isUnchanged ? 'cases.unchanged' : null
  })

  const sending = useSending(
    save,
    () => 'cases.error.request',
    failure => (uncertain.value ? 'cases.error.uncertain' : caseErrorKey(failure)),
  )
  async function save(run: Run) {
    const record = await saving.carryOut(prepare, send).finally(() => run.current || settledLate())
    if (!run.current) return
    isSaved.value = true
    saved(record)
  }
  const prepare = (): UnconfirmedCase => ({
    facts: normalizeCaseFacts(facts.value),
    key: id ? null : createCaseIdempotencyKey(),
  })
  async function send({ facts, key }: UnconfirmedCase, isRepeated: boolean) {
    if (key) return parseAssistanceCaseEnvelope(await apiService.createAssistanceCase(facts, key))
    try {
      return ownCase(await apiService.updateAssistanceCase(id!, { ...facts, expected_version: version }))
    } catch (failure) {
      if (!isRepeated || refusalCode(failure) !== 'CASE_VERSION_CONFLICT') throw failure
      // The newer version may be the one that was sent before.
      const record = ownCase(await apiService.getAssistanceCase(id!))
      const isOurs = JSON.stringify(normalizeCaseFacts(record)) === JSON.stringify(facts)
      if (record.version !== version + 1 || !isOurs) throw failure
      return record
    }
  }
  function ownCase(reply: unknown) {
    const record = parseAssistanceCaseEnvelope(reply)
    if (record.id !== id) throw codedError('CASE_IDENTITY_MISMATCH')
    return record
  }

  return { id, form, wrong, blocked, isDirty, uncertain, conflict, sending }
}
