import { buildLocationPayload, type ReportedFix } from '../../locationUpdate'
import { form } from '../form'
import {
  anonymous,
  body,
  noRetry,
  query,
  seconds,
  uncached,
  unshared,
  withToken,
  type Abortable,
} from '../requestOptions'
import { DELETE, GET, POST, PUT } from '../send'

interface NewHelpRequest {
  problem_type: string
  description: string
  /** What the person offers, in roubles. */
  amount: number
  latitude: number
  longitude: number
  address: string
  location_accuracy: number
  location_method: string
  location_confidence: number
}

const position = (fix: ReportedFix) => body(buildLocationPayload(fix))

/**
 * Help requests, from the call for help over the helper's drive to the ratings. What changes by the minute is unshared:
 * an earlier question still under way would answer with the state from before.
 */
export const requestsApi = {
  /** What the operators allow in new requests. */
  getRequestConfig: (options?: Abortable) => GET`/app/request-config`(anonymous, uncached, noRetry, options),
  createHelpRequest: (request: NewHelpRequest, options?: Abortable) =>
    POST`/help-requests`(body(request), options),
  getHelpRequests: (params?: { status?: string; limit?: number }, options?: Abortable) =>
    GET`/help-requests`(query(params), uncached, unshared, options),
  getMyRequests: (options?: Abortable) => GET`/help-requests/my`(unshared, options),
  getHelpRequest: (requestId: string, options?: Abortable) =>
    GET`/help-requests/${requestId}`(unshared, options),
  completeHelpRequest: (requestId: string) => POST`/help-requests/${requestId}/complete`(),
  cancelHelpRequest: (requestId: string, reason?: string | null) =>
    POST`/help-requests/${requestId}/cancel`(body({ reason })),
  /** Asks friends to help. */
  shareHelpRequest: (requestId: string, friendIds: string[], message: string | null, options?: Abortable) =>
    POST`/help-requests/${requestId}/share`(body({ friendIds, message }), options),
  /** Alerts helpers within so many kilometres, without a request. */
  sendSos: (
    alert: { latitude: number; longitude: number; radius: number; message: string },
    options?: Abortable,
  ) => POST`/sos`(body(alert), options),
  /** Photos from the roadside take their time. */
  uploadRequestImages: (requestId: string, items: { file: Blob }[], options?: Abortable) =>
    POST`/upload/requests/${requestId}/images`(
      form({ images: items.map(item => item.file) }),
      seconds(120),
      options,
    ),

  createResponse: (requestId: string, response: { message: string; proposed_amount?: number }) =>
    POST`/requests/${requestId}/responses`(body(response)),
  /** With the amount that the person has seen, so that nobody pays another one. */
  acceptResponse: (responseId: string, agreement: { expected_agreed_amount?: number } = {}) =>
    POST`/responses/${responseId}/accept`(body(agreement)),
  rejectResponse: (responseId: string, reason?: string | null) =>
    POST`/responses/${responseId}/reject`(body({ reason })),
  getResponsesForRequest: (requestId: string, options?: Abortable) =>
    GET`/requests/${requestId}/responses`(unshared, options),
  getMyResponses: (status: string | null = null, options?: Abortable) =>
    GET`/responses/my`(query({ status }), unshared, options),
  withdrawResponse: (responseId: string) => DELETE`/responses/${responseId}/withdraw`(),

  /* The steps of the helper: each under the sign-in it was begun with, and once. */
  startRoute: (requestId: string, authToken: string) =>
    POST`/help-requests/${requestId}/start-route`(withToken(authToken), noRetry),
  reportArrival: (requestId: string, authToken: string) =>
    POST`/help-requests/${requestId}/arrive`(withToken(authToken), noRetry),
  reportWorkDone: (requestId: string, authToken: string) =>
    POST`/help-requests/${requestId}/mark-done`(withToken(authToken), noRetry),

  startEnRoute: async (requestId: string, fix: ReportedFix, { authToken }: { authToken?: string } = {}) =>
    POST`/smart/requests/${requestId}/start-en-route`(position(fix), withToken(authToken), noRetry),

  createRating: (
    requestId: string,
    rating: { rating: number; comment?: string | null },
    options?: Abortable,
  ) => POST`/ratings/help-request/${requestId}`(body(rating), options),
  getUserRatings: (userId: string, options?: Abortable) => GET`/ratings/user/${userId}`(options),
  getRatingStatus: (requestId: string, options?: Abortable) =>
    GET`/ratings/help-request/${requestId}/status`(unshared, options),

  // Offered by the service, but used by no screen. Positions go out through `location/sendLocationUpdate.ts`.
  acceptHelpRequest: (requestId: string) => POST`/help-requests/${requestId}/accept`(),
  deleteHelpRequest: (requestId: string) => DELETE`/help-requests/${requestId}`(),
  updateLocation: (fix: ReportedFix) => PUT`/notifications/location`(position(fix)),
  updateEnRouteLocation: (requestId: string, fix: ReportedFix) =>
    POST`/smart/requests/${requestId}/update-location`(position(fix)),
}
