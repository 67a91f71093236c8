import { PUBLIC_USER_PAGE_LIMIT, type UserCard } from './userCards'

/** The service counts no further. */
const LAST_OFFSET = 10_000

/** Who has been loaded so far, and where the next page begins. */
export interface LoadedMembers {
  people: UserCard[]
  nextOffset: number
  hasMore: boolean
}
export const noMembers: LoadedMembers = { people: [], nextOffset: 0, hasMore: true }

/** Somebody who comes again, because others have joined meanwhile, keeps their place. */
export function addPage({ people, nextOffset }: LoadedMembers, page: UserCard[]): LoadedMembers {
  const byId = new Map(people.map(person => [person.id, person]))
  for (const person of page) byId.set(person.id, person)
  const next = nextOffset + page.length
  return {
    people: [...byId.values()],
    nextOffset: next,
    hasMore: page.length === PUBLIC_USER_PAGE_LIMIT && next <= LAST_OFFSET,
  }
}
export const hasReachedServiceLimit = ({ nextOffset }: LoadedMembers): boolean => nextOffset > LAST_OFFSET
