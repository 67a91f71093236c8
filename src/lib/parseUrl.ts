/** The address as the browser reads it, or null. Phones of people who never update have no `URL.parse`. */
export function parseUrl(address: string): URL | null {
  try {
    return new URL(address)
  } catch {
    return null
  }
}
