/** What a release has stored of itself. Map tiles and the texts of notifications stay. */
export async function deleteVersionedAppCaches() {
  const names = await caches.keys()
  await Promise.all(names.filter(name => name.startsWith('kivrel-v')).map(name => caches.delete(name)))
}
