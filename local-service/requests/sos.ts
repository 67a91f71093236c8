/*
 * Answers an SOS by picking helpers from the users held in the state, notifying them one by one
 * and replying with their number.
 */
import * as v from 'valibot'
import { latitude, longitude } from '../fields'
import { isBlocked } from '../friends/friendships'
import type { Service } from '../service'
import type { User } from '../state'
import { distanceKm } from '../town/distance'

const Alert = v.object({
  latitude,
  longitude,
  radius: v.pipe(v.number(), v.minValue(0)),
  message: v.pipe(v.string(), v.maxLength(200)),
})

const mostHelpers = 20
const freshMs = 15 * 60_000

/** Calls the helpers who are near right now. */
export function sos({ route, state, notify }: Service) {
  route('POST', '/sos', Alert, ({ user, input: { message, radius, ...place } }) => {
    // A helper without a position, or with one older than 15 minutes, counts as infinitely far, so
    // no finite radius takes them in.
    const kmTo = ({ hidden: { position } }: User) =>
      position && Date.now() - position.timestamp <= freshMs ? distanceKm(position, place) : Infinity
    // Sorting comes before the cut: of 30 helpers in the radius, the 20 nearest are called.
    const called = [...state.users.values()]
      .filter(helper => helper !== user && helper.is_available_to_help && kmTo(helper) <= radius)
      .filter(helper => !isBlocked(state, user.id, helper.id))
      .sort((a, b) => kmTo(a) - kmTo(b))
      .slice(0, mostHelpers)
    for (const helper of called) notify(helper.id, 'sos_alert', { sender: user, text: message })
    return { notified: called.length }
  })
}
