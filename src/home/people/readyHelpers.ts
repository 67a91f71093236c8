import { keepPlaces } from '@/lib/keepPlaces'
import type { ReadyHelper } from './userCards'

/** Whoever has left keeps the place empty: those after them must not move under a finger that is about to call one. */
export type ShownHelper = ReadyHelper & { hasLeft?: boolean }

export const isHere = ({ hasLeft }: ShownHelper) => !hasLeft

/** Who is ready to help by now, each where they stood. */
export function renewHelpers(before: readonly ShownHelper[], now: readonly ReadyHelper[]): ShownHelper[] {
  const here = new Set(now.map(({ id }) => id))
  const left = before
    .filter(({ id }) => !here.has(id))
    .map(helper => ({ ...helper, is_online: false, hasLeft: true }))
  const all = keepPlaces<ShownHelper>(before, [...now, ...left], 'last')
  while (all.length && !isHere(all.at(-1)!)) all.pop()
  return all
}
