import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { uuid, uuid4 } from '@/lib/defineContract'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import type { Locale } from '@/lib/texts'
import { ASSISTANT_TURN_TEXT_MAX_LENGTH } from '../assistantRequestDraftCore'
import { caseVersion } from './deliveryEnvelope'

/** The message of each rule is the code that its failure carries. */
const Question = v.object({
  text: v.pipe(
    v.string(),
    v.trim(),
    v.nonEmpty('ASSISTANT_TURN_TEXT_REQUIRED'),
    v.maxLength(ASSISTANT_TURN_TEXT_MAX_LENGTH, 'ASSISTANT_TURN_TEXT_TOO_LONG'),
  ),
  /** The case that the question is about, in the version that the person has agreed to hand over. */
  caseReference: v.exactOptional(
    v.object({
      consentConfirmed: v.pipe(v.boolean(), v.literal(true, 'ASSISTANT_CASE_CONSENT_REQUIRED')),
      id: v.message(uuid, 'ASSISTANT_CASE_REFERENCE_INVALID'),
      version: v.message(caseVersion, 'ASSISTANT_CASE_REFERENCE_INVALID'),
    }),
  ),
  imageId: v.exactOptional(v.message(uuid4, 'ASSISTANT_TURN_IMAGE_INVALID')),
})

/** What the assistant may know of the asker's situation. */
interface ClientContext {
  locale: Locale
  currentScreen: 'profile' | 'cases' | 'create-request'
  online: boolean
}

/** One question, ready to be sent. Nothing that breaks a rule leaves the device. */
export function buildAssistantTurnRequest({
  clientContext,
  ...question
}: v.InferInput<typeof Question> & { clientContext: ClientContext }) {
  const { success, output, issues } = v.safeParse(Question, question, { abortEarly: true })
  if (!success) throw codedError(issues[0].message, 'Assistant turn request could not be created')
  const unused = {
    navigationActive: false,
    activeRequest: false,
    voiceOutputAvailable: false,
    unreadNotifications: 0,
  }
  return { requestId: `kv_${generateUuidV4()}`, ...output, clientContext: { ...clientContext, ...unused } }
}
