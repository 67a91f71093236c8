/** What stands for a person without a picture: the first letters of the first two words of the name. */
export function initials(name?: string | null): string {
  const words = (name ?? '').split(/\s+/).filter(Boolean).slice(0, 2)
  return (
    words
      .map(word => [...word][0])
      .join('')
      .toUpperCase() || '?'
  )
}
