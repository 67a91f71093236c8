import { withDeadline } from '@/lib/withDeadline'

const ANSWER_MS = 5000

/** Whether a reload would bring the page back: the line may be dead, or the server may be changing its release. */
export async function canReload(): Promise<boolean> {
  if (!navigator.onLine) return false
  try {
    const ask = (signal: AbortSignal) => fetch('/', { method: 'HEAD', cache: 'no-store', signal })
    return (await withDeadline(ANSWER_MS, ask)).status < 500
  } catch {
    return false
  }
}
