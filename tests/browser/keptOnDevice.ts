/*
 * Gathers local and session storage, cached replies and the records of every IndexedDB store into
 * one JSON text that a test can search.
 */
import type { Page } from '@playwright/test'

/** All that the browser has stored for Kivrel, as one text. */
export const keptOnDevice = (page: Page) =>
  page.evaluate(async () => {
    const result = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result)
        request.onerror = () => reject(request.error)
      })
    const found: unknown[] = [{ ...localStorage }, { ...sessionStorage }]
    for (const name of await caches.keys()) {
      const cache = await caches.open(name)
      for (const reply of await cache.matchAll()) found.push(reply.url, await reply.text())
    }
    for (const { name } of await indexedDB.databases()) {
      const database = await result(indexedDB.open(name!))
      for (const store of database.objectStoreNames) {
        found.push(await result(database.transaction(store).objectStore(store).getAll()))
      }
      // An open connection would block a later deletion or upgrade of the database.
      database.close()
    }
    // JSON turns a stored Blob or Map into {}, so a search won't find what is inside.
    return JSON.stringify(found)
  })
