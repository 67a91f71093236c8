/** A file as the database has it: as it is, or as its bytes. */
export type StoredFile = Blob | { bytes: ArrayBuffer; type: string }

/** How private tabs of Safari's engine refuse files, the newer ones and the older. They take bytes. */
const REFUSALS = ['UnknownError', 'DataCloneError']

/** Has a file stored as it is: a long film needn't be in memory for it. Where that is refused, its bytes are. */
export async function storeFileOrBytes<Result>(
  file: Blob,
  store: (file: StoredFile) => Promise<Result>,
): Promise<Result> {
  try {
    return await store(file)
  } catch (error) {
    if (!REFUSALS.includes((error as Error).name)) throw error
    return store({ bytes: await file.arrayBuffer(), type: file.type })
  }
}

export const toBlob = (stored: StoredFile): Blob =>
  stored instanceof Blob ? stored : new Blob([stored.bytes], { type: stored.type })
