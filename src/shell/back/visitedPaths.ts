const MOST = 20

/** The way through the application, so that it can be walked back. */
export function createVisitedPaths() {
  const paths: string[] = []
  return {
    record(from: string, to: string) {
      if (from === to || [from, to].includes(paths.at(-1) ?? '')) return
      paths.push(from)
      if (paths.length > MOST) paths.shift()
    },
    /** Takes the screen before the current one off the way. */
    takeLast(current: string): string | undefined {
      while (paths.at(-1) === current) paths.pop()
      return paths.pop()
    },
  }
}
