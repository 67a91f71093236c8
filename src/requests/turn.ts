/**
 * A list as people need it when it comes: what waits for them, then what else goes on now. What is over keeps its order:
 * whoever has paid in cash never marks that payment, and would find it on top for good.
 */
export function sortByTurn<Entry>(
  entries: readonly Entry[],
  goesOn: (entry: Entry) => boolean,
  dueStep: (entry: Entry) => unknown,
): Entry[] {
  const place = (entry: Entry) => (goesOn(entry) ? (dueStep(entry) ? 0 : 1) : 2)
  return [...entries].sort((one, other) => place(one) - place(other))
}
