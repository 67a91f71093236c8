/**
 * A newer list, with whoever stood in the one before in the same order: a button must not pass to somebody else while a
 * finger is on its way to it. Newcomers stand before them, or after.
 */
export function keepListOrder<Entry extends { id: string }>(
  before: readonly Entry[],
  now: readonly Entry[],
  newcomers: 'first' | 'last',
): Entry[] {
  const left = new Map(now.map(entry => [entry.id, entry]))
  const known = before.flatMap(({ id }) => {
    const entry = left.get(id)
    left.delete(id)
    return entry ?? []
  })
  return newcomers === 'first' ? [...left.values(), ...known] : [...known, ...left.values()]
}
