import { listen } from '@/lib/listen'
import { errorReporter } from '@/server/reports/errorReporter'
import { classifyExpectedError } from '@/server/reports/expectedErrors'
import { consoleArgumentText, consoleErrorKey, redactNetworkAddresses } from './redaction'

const WINDOW_MS = 3_600_000
/** The last report of a window says that nothing more will come. */
const REPORTS_PER_WINDOW = 20
/** So many new messages are reported at once; the rest waits for the next flush. */
const AT_ONCE_PER_WINDOW = 10
const REPORTS_PER_FLUSH = 2
const FLUSH_EVERY_MS = 60_000

/** Messages that are alike. */
interface Group {
  message: string
  reported: boolean
  /** How often it came up since the last report. */
  pending: number
}

/** From now on, whatever is written to the console as an error is reported, within limits. */
export function installConsoleErrorBridge() {
  const writeError = console.error
  const groups = new Map<string, Group>()
  let windowStart = Date.now()
  let sent = 0
  let sentAtOnce = 0
  let isBusy = false

  const hasRoom = () => sent < REPORTS_PER_WINDOW - 1
  const waiting = () => [...groups.values()].filter(({ pending }) => pending > 0)

  function report(message: string, repeatCount: number, more = {}) {
    sent++
    errorReporter.logMessage(message.slice(0, 1000), 'warning', {
      source: 'frontend',
      category: 'ConsoleError',
      bridged: true,
      repeatCount,
      sessionSent: sent,
      ...more,
    })
  }

  function reportGroup(group: Group) {
    report(group.message, group.pending)
    group.reported = true
    group.pending = 0
  }

  function take(told: unknown[]) {
    const message = redactNetworkAddresses(told.map(consoleArgumentText).filter(Boolean).join(' ').trim())
    const key = consoleErrorKey(message)
    if (!key || classifyExpectedError(message)) return
    const group = groups.get(key) ?? { message, reported: false, pending: 0 }
    groups.set(key, group)
    group.pending++
    if (group.reported || sentAtOnce >= AT_ONCE_PER_WINDOW || !hasRoom()) return
    sentAtOnce++
    reportGroup(group)
  }

  function flush() {
    // What nobody has heard of yet comes before repetitions.
    const due = waiting().sort((a, b) => Number(a.reported) - Number(b.reported))
    for (const group of due.slice(0, REPORTS_PER_FLUSH)) if (hasRoom()) reportGroup(group)
    const left = waiting()
    if (hasRoom() || !left.length) return
    const repeatCount = left.reduce((sum, { pending }) => sum + pending, 0)
    const silencedDistinct = left.length
    report('Мост console.error замолчал: исчерпан предел отчётов за сеанс', repeatCount, { silencedDistinct })
    groups.clear()
  }

  /** Lets no failure out, and takes no notice of what is written meanwhile: that would be the bridge's own. */
  function work(step: () => void) {
    if (isBusy) return
    isBusy = true
    try {
      if (Date.now() - windowStart >= WINDOW_MS) {
        windowStart = Date.now()
        sent = sentAtOnce = 0
      }
      if (sent < REPORTS_PER_WINDOW) step()
    } catch {
      // What could not be reported is still waiting.
    } finally {
      isBusy = false
    }
  }

  console.error = (...told: unknown[]) => {
    writeError.apply(console, told)
    work(() => take(told))
  }
  setInterval(() => work(flush), FLUSH_EVERY_MS)
  listen(window, 'pagehide', () => work(flush))
}
