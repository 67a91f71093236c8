/*
 * Lists the other forms for a person's own profile, payments, favourites, events and support
 * tickets.
 */
import { asRecord } from '../../../src/lib/unknown'
import { asText, bare, inside, renamed, without, withOddRow, wrapped, type Form, type Forms } from './forms'

/** Nothing but the helpers themselves. */
const onlyHelpers: Form = reply =>
  (asRecord(reply).favorites as unknown[]).map(favourite => asRecord(favourite).helper)

/**
 * For favourites the helpers are taken out before the odd row is added: two helpers give three
 * rows. In the other order the odd row would have no `helper` to take.
 */
export const profileForms: Forms = {
  'PATCH /auth/profile': [asText('help_radius_km'), inside],
  'POST /auth/resend-verification': [wrapped],
  'POST /upload/image': [wrapped],

  'GET /calls/history': [asText('conversation_duration_seconds'), renamed({ calls: 'data' })],
  'GET /payments': [asText('amount'), bare],
  'POST /payments/recalc-stats': [asText('total_earned', 'total_spent')],
  'GET /smart/favorites': [onlyHelpers, withOddRow],
  'GET /map-events/my': [withOddRow, wrapped],
  'DELETE /map-events/*': [inside],

  'GET /support/categories': [bare],
  'POST /support/tickets': [without('data')],
  'POST /support/tickets/*/messages': [without('data', 'ticket', 'replayed')],
}
