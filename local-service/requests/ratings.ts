/*
 * Lets the two people of a completed request rate each other and shows the ratings a person has
 * received. A new rating is stored first, then flows into the mean of the rated person, an event
 * and a notification, and into XP if the helper was rated. A repeat returns before all of that, so
 * nothing is counted twice.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { addToMean, person } from '../accounts/people'
import { allow, find } from '../refusal'
import type { Service } from '../service'
import type { Rating, State } from '../state'
import { earnXp } from './progress'
import { newestFirst, takesPart } from './records'

/**
 * The comment is trimmed before its length is measured; a missing one becomes null.
 */
const Stars = v.object({
  rating: v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(5)),
  comment: v.nullish(v.pipe(v.string(), v.trim(), v.maxLength(1000)), null),
})

const xpForStar = 2

/** After a help both sides rate each other, once. */
export function ratings(service: Service) {
  const { route, state, live, notify } = service

  route('POST', '/ratings/help-request/:id', Stars, ({ user, params, input }) => {
    const request = find(state.requests, params.id)
    allow({ who: takesPart(user, request), when: request.status === 'completed' })
    // A repeat isn't refused with `alreadyDone` but answered with the stored rating, whatever
    // stars it brings now.
    const first = ratingsOf(state, request.id).find(rating => rating.rater_id === user.id)
    if (first) return { ...reply(first), duplicate: true }

    // The rated person is always the other one of the two, so the client never names them.
    const rated = find(state.users, user.id === request.user_id ? request.helper_id : request.user_id)
    const rating: Rating = {
      id: randomUUID(),
      help_request_id: request.id,
      rater_id: user.id,
      rated_user_id: rated.id,
      ...input,
      created_at: new Date().toISOString(),
    }
    state.ratings.set(rating.id, rating)
    addToMean(rated, input.rating)

    live.to(rated.id, 'rating:new', { helpRequestId: request.id })
    notify(rated.id, 'rating_received', { sender: user, request, rating: input.rating })
    // Only being rated as the helper earns XP: five stars bring 10. The requester's mean changes,
    // but not their XP.
    if (rated.id === request.helper_id) earnXp(service, rated, xpForStar * input.rating)
    return { ...reply(rating), duplicate: false }
  })

  route('GET', '/ratings/help-request/:id/status', ({ user, params }) => {
    const request = find(state.requests, params.id)
    const given = ratingsOf(state, request.id)
    const currentUserHasRated = given.some(rating => rating.rater_id === user.id)
    return {
      data: {
        helpRequestId: request.id,
        currentUserHasRated,
        mutualRatingsComplete: given.length === 2,
        canRate: takesPart(user, request) && request.status === 'completed' && !currentUserHasRated,
      },
    }
  })

  route('GET', '/ratings/user/:id', ({ params }) => {
    const rated = find(state.users, params.id)
    const received = newestFirst(state.ratings.values()).filter(rating => rating.rated_user_id === rated.id)
    const data = received.map(({ id, rating, comment, created_at, rater_id }) => ({
      id,
      rating,
      comment,
      created_at,
      rater: person(find(state.users, rater_id)),
    }))
    return { count: data.length, data }
  })

  // Counts the ratings at the moment of the call, so a new one has to be stored first. Two means
  // both sides, as each person can add just one. The handlers can use this constant although it is
  // declared below them, because they run after the registration is done.
  const reply = ({ id, help_request_id, rating, comment }: Rating) => ({
    data: { id, help_request_id, rating, comment },
    mutualRatingsComplete: ratingsOf(state, help_request_id).length === 2,
  })
}

const ratingsOf = (state: State, requestId: string) =>
  [...state.ratings.values()].filter(rating => rating.help_request_id === requestId)
