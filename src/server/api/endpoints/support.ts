import { asFile, form } from '../form'
import {
  body,
  keyed,
  noRetry,
  query,
  seconds,
  unshared,
  type Abortable,
  type RequestOptions,
} from '../requestOptions'
import { DELETE, GET, PATCH, POST } from '../send'

/** What happened on the road, as the person tells it. */
interface CaseFacts {
  kind: string
  description: string
  city: string | null
  vehicle: string | null
  danger_status: string
}

/** Whether the assistant may read along. */
interface AiConsent {
  enabled: boolean
  version: string | null
}

interface Ticket {
  category: string
  subject: string
  message: string
  ai_consent?: AiConsent
}

const rawBytes = { responseType: 'blob' } as const
const PHOTO_NAMES: Record<string, string> = { 'image/png': 'photo.png', 'image/webp': 'photo.webp' }
const photo = (image: Blob) => asFile(image, PHOTO_NAMES[image.type] ?? 'photo.jpg')

/** Cases of assistance with their photos, and letters to the support. */
export const supportApi = {
  getAssistanceCases: () => GET`/cases`(query({ limit: 50, offset: 0 }), unshared),
  getAssistanceCase: (caseId: string, options?: Abortable) => GET`/cases/${caseId}`(unshared, options),
  createAssistanceCase: (facts: CaseFacts, idempotencyKey: string) =>
    POST`/cases`(body(facts), keyed(idempotencyKey), noRetry),
  updateAssistanceCase: (caseId: string, changes: Partial<CaseFacts> & { expected_version: number }) =>
    PATCH`/cases/${caseId}`(body(changes), noRetry),
  deleteAssistanceCase: (caseId: string, expectedVersion: number) =>
    DELETE`/cases/${caseId}`(body({ expected_version: expectedVersion }), noRetry),

  getAssistanceCasePhotos: (caseId: string, options?: Abortable) =>
    GET`/cases/${caseId}/attachments`(unshared, noRetry, options),
  getAssistanceCasePhoto: (caseId: string, attachmentId: string, options?: Abortable) =>
    GET`/cases/${caseId}/attachments/${attachmentId}/content`(rawBytes, unshared, noRetry, options),
  uploadAssistanceCasePhoto: (
    caseId: string,
    image: Blob,
    expectedVersion: number,
    idempotencyKey: string,
    options?: Abortable & Pick<RequestOptions, 'onUploadProgress'>,
  ) => {
    const content = form({ expected_version: expectedVersion, image: photo(image) })
    return POST`/cases/${caseId}/attachments`(content, keyed(idempotencyKey), seconds(60), noRetry, options)
  },
  deleteAssistanceCasePhoto: (
    caseId: string,
    attachmentId: string,
    expectedVersion: number,
    options?: Abortable,
  ) => {
    const seen = body({ expected_version: expectedVersion })
    return DELETE`/cases/${caseId}/attachments/${attachmentId}`(seen, noRetry, options)
  },

  getSupportCategories: () => GET`/support/categories`(),
  getSupportTickets: (page: { limit?: number; page?: number } = {}, options?: Abortable) =>
    GET`/support/tickets`(query(page), unshared, options),
  createSupportTicket: (ticket: Ticket, idempotencyKey: string) =>
    POST`/support/tickets`(body(ticket), keyed(idempotencyKey)),
  getSupportTicket: (ticketId: string, options?: Abortable) =>
    GET`/support/tickets/${ticketId}`(unshared, options),
  setSupportAiConsent: (ticketId: string, consent: AiConsent) =>
    PATCH`/support/tickets/${ticketId}/ai-consent`(body(consent), noRetry),
  addSupportMessage: (ticketId: string, message: { message: string }, idempotencyKey: string) =>
    POST`/support/tickets/${ticketId}/messages`(body(message), keyed(idempotencyKey)),
  markSupportTicketRead: (ticketId: string) => POST`/support/tickets/${ticketId}/read`(),
  closeSupportTicket: (ticketId: string) => POST`/support/tickets/${ticketId}/close`(body({}), noRetry),
}
