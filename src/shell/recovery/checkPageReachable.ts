import { withDeadline } from '@/lib/withDeadline'

const ANSWER_MS = 5000

/**
 * Whether a reload would bring the page back: the line may be dead, or the server may be changing its release. An answer
 * that takes longer than `patience` counts as no.
 */
export async function checkPageReachable(patience = ANSWER_MS): Promise<boolean> {
  if (!navigator.onLine) return false
  try {
    const ask = (signal: AbortSignal) => fetch('/', { method: 'HEAD', cache: 'no-store', signal })
    return (await withDeadline(patience, ask)).status < 500
  } catch {
    return false
  }
}
