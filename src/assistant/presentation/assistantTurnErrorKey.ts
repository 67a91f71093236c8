import { classifyAssistantError, type AssistantErrorKind } from '../delivery/classifyAssistantError'
import type { MessageKey } from '../messages'

const MESSAGES: Record<AssistantErrorKind, MessageKey | null> = {
  aborted: null,
  case_changed: 'cases.ai.changed',
  case_consent: 'cases.ai.consentRequired',
  sensitive_input: 'cases.ai.sensitiveInput',
  text_required: 'profile.assistant.turnRequired',
  text_too_long: 'profile.assistant.turnTooLong',
  contacts_required: 'profile.assistant.turnContactsRequired',
  out_of_scope: 'profile.assistant.turnOutOfScope',
  quota_exceeded: 'profile.assistant.turnQuotaExceeded',
  rate_limited: 'profile.assistant.turnRateLimited',
  consent_required: 'profile.assistant.turnConsentRequired',
  entitlement_required: 'profile.assistant.turnEntitlementRequired',
  session_expired: 'profile.assistant.turnSessionExpired',
  delivery_unknown: 'profile.assistant.turnDeliveryUnknown',
  not_kept: 'profile.assistant.turnNotKept',
  delivery_failed: 'profile.assistant.turnDeliveryFailed',
  unavailable: 'profile.assistant.turnUnavailable',
  invalid: 'profile.assistant.turnInvalid',
  unknown: 'profile.assistant.turnUnknown',
}

/** Why a question has no answer; null when the person has stopped it. */
export const assistantTurnErrorKey = (failure: unknown) => MESSAGES[classifyAssistantError(failure).kind]
