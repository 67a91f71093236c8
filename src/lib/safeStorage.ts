/** The browser's storage, which may be missing, full or forbidden: nothing here throws. */
export function createSafeStorage(open: () => Storage) {
  /** The stored text, null when there is none, undefined when the storage can't be read. */
  function read(key: string): string | null | undefined {
    try {
      return open().getItem(key)
    } catch {
      return undefined
    }
  }

  return {
    read,

    /** Whether the storage now holds exactly this text. */
    write(key: string, text: string): boolean {
      try {
        open().setItem(key, text)
      } catch {
        return false
      }
      return read(key) === text
    },

    /** Whether the key is gone. */
    remove(key: string): boolean {
      try {
        open().removeItem(key)
      } catch {
        return false
      }
      return read(key) === null
    },

    /** All keys, undefined when the storage can't be read. */
    keys(): string[] | undefined {
      try {
        return Object.keys(open())
      } catch {
        return undefined
      }
    },
  }
}

export const localStore = createSafeStorage(() => localStorage)
export const sessionStore = createSafeStorage(() => sessionStorage)
