/**
 * A list as people need it when it comes: what goes on now before what is over, and in both first whatever waits for
 * them. Nobody who has never marked an old payment has to look for the help that is on its way below it.
 */
export function byTurn<Entry>(
  entries: readonly Entry[],
  goesOn: (entry: Entry) => boolean,
  dueStep: (entry: Entry) => unknown,
): Entry[] {
  const place = (entry: Entry) => (goesOn(entry) ? 0 : 2) + (dueStep(entry) ? 0 : 1)
  return [...entries].sort((one, other) => place(one) - place(other))
}
