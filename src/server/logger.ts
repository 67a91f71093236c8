const silent = () => {}

/** What the developers want to know on the way. Only warnings and errors are shown. */
export const logger = {
  warn: (...told: unknown[]) => console.warn(...told),
  error: (...told: unknown[]) => console.error(...told),
  log: silent,
  info: silent,
  debug: silent,
  table: silent,
  group: silent,
  groupEnd: silent,
} satisfies Record<string, (...told: unknown[]) => void>
