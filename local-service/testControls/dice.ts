/** Numbers from 0 to 1 as if by chance: whoever asks with the same words gets the same ones. */
export function diceFor(...words: (string | number)[]) {
  let state = 0
  for (const letter of words.join(' ')) state = Math.imul(state ^ letter.charCodeAt(0), 0x01000193)
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

export const pick = <Item>(dice: () => number, items: readonly Item[]) =>
  items[Math.floor(dice() * items.length)]!
