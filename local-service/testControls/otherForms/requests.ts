/*
 * Lists the other forms of replies about help requests, responses, map events and public figures.
 * Renaming and turning numbers into text reach records at any depth, while wrapping changes the
 * outermost level.
 */
import { asText, bare, eachRecord, inside, renamed, withOddRow, without, wrapped, type Forms } from './forms'

const place = renamed({ latitude: 'lat', longitude: 'lon', images: 'Images' })
/**
 * `helpRequest` alone goes from capitals to underscores. A name is replaced once and as a whole.
 */
const ownSpelling = renamed({
  created_at: 'createdAt',
  helper_id: 'helperId',
  help_request_id: 'helpRequestId',
  helpRequest: 'help_request',
  responses_count: 'responsesCount',
  user_id: 'userId',
})
/** Only the record of the helper tells whose offer it is. */
const withoutHelperId = eachRecord(({ helper_id: _, ...offer }) => offer)

export const requestsForms: Forms = {
  'GET /help-requests': [place, inside],
  'GET /help-requests/my': [ownSpelling, bare, withOddRow],
  'GET /help-requests/*': [place, wrapped],
  'GET /requests/*/responses': [withoutHelperId, asText('distance_km', 'eta_minutes', 'proposed_amount')],
  'GET /responses/my': [ownSpelling],
  'POST /responses/*/accept': [without('success')],
  'GET /ratings/help-request/*/status': [bare],
  'GET /payments/help-request/*': [bare],
  'POST /payments/sbp/create': [bare],

  'GET /users/available-helpers': [wrapped],
  'GET /map-events': [wrapped],
  'GET /map-events/*': [wrapped],
  'GET /map-events/*/comments': [wrapped],
  'POST /map-events/*/vote': [wrapped],

  'GET /smart/price-calculator': [asText('recommended_price', 'min_price', 'max_price'), inside],
  'GET /smart/leaderboard': [asText('xp', 'rating'), inside],
  'POST /smart/progress/reconcile': [asText('xp', 'rating'), inside],

  'GET /dashboard-blocks/active': [inside],
  'GET /stats/public': [inside],
  'GET /stats/user': [inside],
  'GET /users/all': [inside],
  'GET /users/online-helpers': [inside],
}
