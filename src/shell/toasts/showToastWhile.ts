import { useToast } from './useToast'

const SOON_MS = 300

/** Says that a press has counted, while what it has begun takes its time on a bad line. */
export async function showToastWhile<Outcome>(message: string, work: Promise<Outcome>): Promise<Outcome> {
  const { addToast, removeToast } = useToast()
  let toast: number | null = null
  const soon = setTimeout(() => (toast = addToast({ message, duration: 0 })), SOON_MS)
  try {
    return await work
  } finally {
    clearTimeout(soon)
    if (toast !== null) removeToast(toast)
  }
}
