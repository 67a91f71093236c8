export const RELEASE_CACHE_PREFIX = 'kivrel-v'

/** What a release has stored of itself. Map tiles and the texts of notifications stay. */
export async function deleteVersionedAppCaches() {
  const names = await caches.keys()
  await Promise.all(
    names.filter(name => name.startsWith(RELEASE_CACHE_PREFIX)).map(name => caches.delete(name)),
  )
}
