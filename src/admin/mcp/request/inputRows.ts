/** Whatever can't be seen, looks like a plain blank or turns the letters after it around. */
const UNSEEN = /(?! )[\p{C}\p{Z}\p{Default_Ignorable_Code_Point}\u2800]/gu
const codeOf = (sign: string) => `[U+${sign.codePointAt(0)!.toString(16).toUpperCase().padStart(4, '0')}]`

/** An agent's own words so that they hide nothing, and never look like more than one row. */
const inSight = (text: string) => text.replace(/\r?\n/g, ' ↵ ').replace(UNSEEN, codeOf)

/** Every single value that an operation is called with, and the way to it, such as "body → keep → 0 → days". */
export function inputRows(value: unknown, way: string[] = []): { name: string; value: string }[] {
  const members = value && typeof value === 'object' ? Object.entries(value) : []
  if (members.length) {
    return members.flatMap(([name, member]) =>
      inputRows(member, [...way, inSight(name).replace(/→/g, codeOf)]),
    )
  }
  if (!way.length) return []
  return [
    { name: way.join(' → '), value: typeof value === 'string' ? inSight(value) : JSON.stringify(value) },
  ]
}
