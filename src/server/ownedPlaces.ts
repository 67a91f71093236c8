import { localStore } from '@/lib/safeStorage'

/** Home, work and past drives stay on the device for their owner beyond a sign-out, but not beyond the account. */
export const OWNED_PLACES_KEYS = {
  favourites: 'tarvex_favorite_places',
  drives: 'tarvex_route_history',
}

const ownerKey = (key: string) => `${key}_owner`
/** Where the list of somebody waits while another account has its own on the device. */
const asideKey = (key: string, accountId: string) => `${key}_${accountId}`

/** Puts another account's list aside and brings back that of this one. A list that is nobody's is theirs. */
export function takeOverPlaces(key: string, accountId: string) {
  const owner = localStore.read(ownerKey(key))
  if (owner === accountId) return
  if (owner) move(key, asideKey(key, owner))
  move(asideKey(key, accountId), key)
  localStore.write(ownerKey(key), accountId)
}

/** First away, then there: a full storage has no room for both. */
function move(from: string, to: string) {
  const text = localStore.read(from)
  if (text && localStore.remove(from)) localStore.write(to, text)
}

/** Whether nothing is left of them. */
export const removePlacesOf = (accountId: string): boolean =>
  Object.values(OWNED_PLACES_KEYS).every(key => {
    const isInPlace = localStore.read(ownerKey(key)) === accountId
    // The owner last: the next person would take a list that is nobody's for theirs.
    return (isInPlace ? [key, ownerKey(key)] : [asideKey(key, accountId)]).every(localStore.remove)
  })
