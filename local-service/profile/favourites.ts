/*
 * Lets users keep a list of favourite helpers in the state, reached by two families of paths. Both
 * share the same helpers for finding, adding, removing and listing, but differ on repeats: one
 * returns the favourite that exists, the other refuses.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { findPerson, person } from '../accounts/people'
import { presenceFor } from '../friends/friendships'
import { alreadyDone, find, invalid } from '../refusal'
import type { Service } from '../service'
import type { User } from '../state'

const Favourite = v.object({
  helper_id: v.string(),
  note: v.nullish(v.pipe(v.string(), v.maxLength(500)), null),
})

/** The helpers that people want to find again. Some screens know them by one path, some by the other. */
export function favourites({ route, state }: Service) {
  const favouriteOf = (user: User, helperId: string | undefined) =>
    state.favourites.find(favourite => favourite.user_id === user.id && favourite.helper_id === helperId)

  // Does not look for duplicates, so callers must ask favouriteOf first.
  function add(user: User, helperId: string | undefined, note: string | null = null) {
    const helper = findPerson(state, helperId)
    if (helper === user) throw invalid('Нельзя добавить себя в избранное')
    const favourite = { id: randomUUID(), user_id: user.id, helper_id: helper.id, note }
    state.favourites.push(favourite)
    return favourite
  }

  // Tells whether there was anything to remove; a missing favourite is no error.
  function remove(user: User, helperId: string | undefined) {
    const favourite = favouriteOf(user, helperId)
    if (favourite) state.favourites.splice(state.favourites.indexOf(favourite), 1)
    return favourite !== undefined
  }

  const list = (user: User) =>
    state.favourites
      .filter(favourite => favourite.user_id === user.id)
      .map(({ id, note, helper_id }) => {
        const helper = find(state.users, helper_id)
        // Whether the helper is online comes from presenceFor, which takes the viewer into
        // account, not directly from the helper's record.
        const { is_online } = presenceFor(state, user.id, helper)
        return { id, note, helper: { ...person(helper), is_online } }
      })

  route('GET', '/users/favorites', ({ user }) => ({ favorites: list(user) }))
  route('GET', '/smart/favorites', ({ user }) => ({ favorites: list(user) }))

  route('GET', '/users/:id/is-favorite', ({ user, params }) => ({
    isFavorite: favouriteOf(user, params.id) !== undefined,
  }))

  route('POST', '/users/:id/favorite', ({ user, params }) => {
    // Asking twice is harmless: the second answer has the same id and created is false.
    const existing = favouriteOf(user, params.id)
    const { id, helper_id } = existing ?? add(user, params.id)
    return { favorite: { id, helper_id }, created: !existing }
  })

  route('DELETE', '/users/:id/favorite', ({ user, params }) => ({ deleted: remove(user, params.id) }))

  route('POST', '/smart/favorites', Favourite, ({ user, input }) => {
    // Unlike the path above, a repeat is refused here, and the note of the first stays as it was.
    if (favouriteOf(user, input.helper_id)) throw alreadyDone()
    const { id, helper_id } = add(user, input.helper_id, input.note)
    return { favorite: { id, helper_id } }
  })

  // The id in this path is the helper's, not the favourite's. Because of void the answer does not
  // tell whether anything was removed.
  route('DELETE', '/smart/favorites/:id', ({ user, params }) => void remove(user, params.id))
}
