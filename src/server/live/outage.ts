const REPORT_AFTER_MS = 120_000
/** After a longer pause, as with a sleeping phone, nobody knows whether the connection was gone all the time. */
const LONGEST_PAUSE_MS = 90_000

/** Watches how long the connection stays away, and tells once when that has become too long. */
export function createOutageTracker() {
  let startedAt: number | null = null
  let lastFailureAt = 0
  let attempts = 0
  let reported = false

  return {
    onFailure() {
      const now = Date.now()
      if (startedAt === null || (!reported && now - lastFailureAt > LONGEST_PAUSE_MS)) {
        startedAt = now
        attempts = 0
      }
      lastFailureAt = now
      attempts++
      const outageMs = now - startedAt
      const shouldReport = !reported && outageMs >= REPORT_AFTER_MS
      reported ||= shouldReport
      return { shouldReport, attempts, outageMs }
    },

    /** How long the outage lasted that has just ended, if it had been told; else null. */
    onConnected() {
      const outageMs = reported ? Date.now() - startedAt! : null
      startedAt = null
      reported = false
      return outageMs
    },
  }
}
