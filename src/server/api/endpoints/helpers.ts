import { body, query, unshared, type Abortable } from '../requestOptions'
import { DELETE, GET, POST } from '../send'

/** What helpers can do, what they have earned, and what makes helping easier. */
export const helpersApi = {
  /** Who offers help on the map. */
  getAvailableHelpers: (around: object, options?: Abortable) =>
    GET`/users/available-helpers`(query(around), unshared, options),
  getRecommendedPrice: (
    problemType: string,
    distanceKm = 0,
    isNight = false,
    isWeekend = false,
    latitude: number | null = null,
    longitude: number | null = null,
    options?: Abortable,
  ) => {
    const job = {
      problem_type: problemType,
      distance_km: distanceKm,
      is_night: isNight,
      is_weekend: isWeekend,
    }
    const place = latitude !== null && longitude !== null && { latitude, longitude }
    return GET`/smart/price-calculator`(query({ ...job, ...place }), options)
  },

  getFavoriteHelpers: (options?: Abortable) => GET`/smart/favorites`(options),
  addFavoriteHelper: (helperId: string, note: string | null = null) =>
    POST`/smart/favorites`(body({ helper_id: helperId, note })),
  removeFavoriteHelper: (helperId: string) => DELETE`/smart/favorites/${helperId}`(),

  /** Without an id one's own, which the service reckons anew. */
  getHelperProgress: (userId: string | null = null, options?: Abortable) =>
    userId ? GET`/smart/progress/${userId}`(options) : POST`/smart/progress/reconcile`(body({}), options),
  getLeaderboard: (period: 'week' | 'month' | 'all' = 'week', limit = 50, options?: Abortable) =>
    GET`/smart/leaderboard`(query({ period, limit }), options),

  getQuickMessages: (role: string | null = null) => GET`/smart/quick-messages`(query({ role })),
  addQuickMessage: (role: string, messageText: string, icon = '💬') =>
    POST`/smart/quick-messages`(body({ role, message_text: messageText, icon })),

  // Offered by the service, but used by no screen:
  getSmartHelpers: (problemType: string, latitude: number, longitude: number, radius = 15) =>
    GET`/smart/smart-helpers`(query({ problem_type: problemType, latitude, longitude, radius })),
  callFavoriteHelper: (helperId: string, call: object) => POST`/smart/favorites/${helperId}/call`(body(call)),
  requestVerification: (licensePhotoUrl: string, registrationDocUrl: string) =>
    POST`/smart/verification/request`(
      body({ license_photo_url: licensePhotoUrl, registration_doc_url: registrationDocUrl }),
    ),
}
