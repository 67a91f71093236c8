import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { uuid } from '@/lib/defineContract'
import { generateUuidV4 } from '@/lib/generateUuidV4'
import type { Locale } from '@/lib/texts'
import { ASSISTANT_TURN_TEXT_MAX_LENGTH } from '../assistantRequestDraftCore'
import { uuid4 } from './deliveryEnvelope'

const MOST_BYTES = 32_768

/** What the assistant may know of the asker's situation. */
export interface AssistantClientContext {
  locale: Locale
  currentScreen: 'dashboard' | 'profile' | 'cases' | 'create-request'
  online: boolean
  navigationActive: boolean
  activeRequest: boolean
  voiceOutputAvailable: boolean
  unreadNotifications: number
}

export const normalizeAssistantClientContext = (context: Partial<AssistantClientContext>) => ({
  locale: 'ru' as const,
  currentScreen: 'dashboard' as const,
  online: false,
  navigationActive: false,
  activeRequest: false,
  voiceOutputAvailable: false,
  unreadNotifications: 0,
  ...context,
})

export const createAssistantTurnRequestId = () => `kv_${generateUuidV4()}`

/** The message of each rule is the code that its failure carries. */
const Turn = v.object({
  requestId: v.string(),
  text: v.pipe(
    v.string(),
    v.trim(),
    v.nonEmpty('ASSISTANT_TURN_TEXT_REQUIRED'),
    v.maxLength(ASSISTANT_TURN_TEXT_MAX_LENGTH, 'ASSISTANT_TURN_TEXT_TOO_LONG'),
  ),
  clientContext: v.custom<AssistantClientContext>(() => true),
  /** The case that the question is about, in the version that the person has agreed to hand over. */
  caseReference: v.exactOptional(
    v.object({
      consentConfirmed: v.literal(true, 'ASSISTANT_CASE_CONSENT_REQUIRED'),
      id: v.message(uuid, 'ASSISTANT_CASE_REFERENCE_INVALID'),
      version: v.pipe(
        v.number(),
        v.integer(),
        v.minValue(1),
        v.maxValue(2_147_483_646, 'ASSISTANT_CASE_REFERENCE_INVALID'),
      ),
    }),
  ),
  imageId: v.exactOptional(v.message(uuid4, 'ASSISTANT_TURN_IMAGE_INVALID')),
})
export type AssistantTurnRequest = v.InferOutput<typeof Turn>

interface Question {
  text: string
  clientContext: Partial<AssistantClientContext>
  caseReference?: { id: string; version: number; consentConfirmed: boolean }
  imageId?: string
}

/** One question, ready to be sent. Nothing that breaks a rule leaves the device. */
export function buildAssistantTurnRequest({ clientContext, ...question }: Question): AssistantTurnRequest {
  const { success, output, issues } = v.safeParse(
    Turn,
    {
      requestId: createAssistantTurnRequestId(),
      clientContext: normalizeAssistantClientContext(clientContext),
      ...question,
    },
    { abortEarly: true },
  )
  if (!success) throw refusal(issues[0].message)
  // Characters that JSON has to write in six take far more room than others.
  const { length } = new TextEncoder().encode(JSON.stringify(output))
  if (length > MOST_BYTES) throw refusal('ASSISTANT_TURN_REQUEST_TOO_LARGE')
  return output
}

const refusal = (code: string) => codedError(code, 'Assistant turn request could not be created')
