import { form } from '../form'
import { body, noRefresh, noRetry, seconds, unshared, type Abortable } from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

/** One question to the assistant, and what it may know of the asker's situation. */
interface Turn {
  requestId: string
  text: string
  clientContext: object
  caseReference?: object
  imageId?: string
}

interface Preferences {
  assistant_enabled?: boolean
  consent_version?: string
  consent_binding_revision?: string
  voice_enabled?: boolean
  history_enabled?: boolean
  profile_enabled?: boolean
  contacts_enabled?: boolean
  live_voice_consent?: { enabled: boolean; revision?: string }
}

export const assistantApi = {
  getAssistantStatus: () => GET`/assistant/status`(),
  updateAssistantPreferences: async (preferences: Preferences, revision: string) =>
    PUT`/assistant/preferences`(body(preferences), unlessChangedSince(revision)),
  purgeAssistantPreferences: () => DELETE`/assistant/preferences`(),
  createAssistantTurn: (turn: Turn, options?: Abortable) =>
    POST`/assistant/turn`(body(turn), seconds(45), unshared, noRefresh, noRetry, options),
  createAssistantVoiceSession: (options?: Abortable) =>
    POST`/assistant/voice/session`(body({}), seconds(15), unshared, noRefresh, noRetry, options),
  stageAssistantImage: (image: Blob, options?: Abortable) =>
    POST`/assistant/images`(form({ image }), seconds(45), unshared, noRetry, options),
  getAssistantConversation: () => GET`/assistant/conversation`(),
  forgetAssistantConversation: () => DELETE`/assistant/conversation`(),
  acknowledgeAssistantDelivery: (acknowledgement: { reservationId: string; deliveryAttemptId: string }) =>
    POST`/assistant/delivery-acknowledgements`(body(acknowledgement)),
}

/** Stands for the stored settings in a certain state. */
export const PREFERENCES_REVISION_PATTERN =
  /^kv-assistant-pref-(absent|[1-9]\d{0,9}-[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12})$/i

/** What another device has chosen meanwhile must not be overwritten. */
function unlessChangedSince(revision: string) {
  if (!PREFERENCES_REVISION_PATTERN.test(revision))
    throw new TypeError('Assistant preference revision is required')
  return { headers: { 'If-Match': `"${revision}"` } }
}
