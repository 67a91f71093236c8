import { withDeadline } from '@/lib/withDeadline'
import { settings } from '@/settings'

/** The counter's one function: the number of the counter, what it shall do, and what that needs. */
export type CounterFunction = (counter: number, command: string, ...details: unknown[]) => void

let loading: Promise<CounterFunction> | undefined

/** Loads the counter's script once a page; if that has failed, it isn't tried again. */
export const loadAnalyticsTagScript = () => (loading ??= load())

async function load(): Promise<CounterFunction> {
  const page = window as { ym?: unknown }
  const unavailable = new Error('Optional analytics SDK unavailable')
  if (page.ym !== undefined) throw unavailable

  // The script looks here for what it was told before it came.
  const calls: unknown[][] = []
  const queue = Object.assign((...call: unknown[]) => void calls.push(call), { a: calls, l: Date.now() })
  page.ym = queue
  const script = document.createElement('script')
  try {
    await withDeadline(5000, () => {
      const arrival = new Promise((loaded, failed) =>
        Object.assign(script, { onload: loaded, onerror: failed }),
      )
      Object.assign(script, { async: true, referrerPolicy: 'no-referrer', src: settings.analyticsScript })
      document.head.append(script)
      return arrival
    })
    if (typeof page.ym === 'function') return page.ym as CounterFunction
  } catch {
    // Blocked, or too slow.
  }
  script.remove()
  if (page.ym === queue) delete page.ym
  throw unavailable
}
