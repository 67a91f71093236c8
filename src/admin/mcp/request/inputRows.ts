/** Every single value that an operation is called with, and the way to it, such as "body → keep → 0 → days". */
export function inputRows(value: unknown, way: string[] = []): { name: string; value: string }[] {
  const members = value && typeof value === 'object' ? Object.entries(value) : []
  if (members.length) return members.flatMap(([name, member]) => inputRows(member, [...way, name]))
  if (!way.length) return []
  return [{ name: way.join(' → '), value: typeof value === 'string' ? value : JSON.stringify(value) }]
}
