import { readonly, ref } from 'vue'
import { isNavigating } from '../root/presence'

export type ToastType = 'success' | 'error' | 'warning' | 'info' | 'neutral'

interface Said {
  type: ToastType
  title: string
  message: string
}

interface ToastItem extends Said {
  id: number
  /** In milliseconds; with 0 it stays until somebody closes it. */
  duration: number
}

const MOST_VISIBLE = 5
const MOST_REMEMBERED = 50
const SHOWN_MS = 5000
/** What takes longer to read stays until it is closed. */
const MOST_READ_MEANWHILE = 100
/** Nobody at the wheel closes a toast by hand. */
const ON_THE_ROAD_MS = 10_000
/** What has just gone, for whatever reason, isn't said again so soon. */
const REFUSED_MS = 30_000

const toasts = ref<ToastItem[]>([])
let recentlyClosed: (Said & { until: number })[] = []
let lastId = 0

const isSame = (one: Said, other: Said) =>
  one.type === other.type && one.title === other.title && one.message === other.message

const timeToRead = (message: string) => {
  if (message.length <= MOST_READ_MEANWHILE) return SHOWN_MS
  return isNavigating.value ? ON_THE_ROAD_MS : 0
}

/** Gives the id of the toast, or of the same one that is still in sight; null when it has gone just before. */
function addToast({
  type = 'info',
  title = '',
  message,
  duration = timeToRead(message),
  isAnswer = navigator.userActivation?.isActive,
}: Pick<ToastItem, 'message'> &
  Partial<Omit<ToastItem, 'id'>> & {
    /**
     * Somebody has pressed a button for it, which must not seem to do nothing the second time. What comes within seconds
     * of a press counts as its answer, unless somebody knows better.
     */
    isAnswer?: boolean
  }): number | null {
  const said = { type, title, message }
  const visible = toasts.value.find(toast => isSame(toast, said))
  if (visible) return visible.id
  if (!isAnswer && recentlyClosed.some(closed => closed.until > performance.now() && isSame(closed, said)))
    return null

  const id = ++lastId
  toasts.value.push({ id, ...said, duration })
  if (toasts.value.length > MOST_VISIBLE) removeToast(toasts.value[0]!.id)
  if (duration > 0) setTimeout(() => removeToast(id), duration)
  return id
}

function removeToast(id: number | null) {
  const gone = toasts.value.find(toast => toast.id === id)
  if (!gone) return
  toasts.value = toasts.value.filter(toast => toast !== gone)
  const closed = { ...gone, until: performance.now() + REFUSED_MS }
  recentlyClosed = [...recentlyClosed, closed].slice(-MOST_REMEMBERED)
}

function clearAll() {
  toasts.value = []
  recentlyClosed = []
}

const say = (type: ToastType) => (message: string, title?: string) => addToast({ type, message, title })

const service = {
  toasts: readonly(toasts),
  addToast,
  removeToast,
  clearAll,
  success: say('success'),
  error: say('error'),
  warning: say('warning'),
  info: say('info'),
  /** What has come of a press: it is said every time. */
  answer: (type: ToastType, message: string, title?: string) =>
    addToast({ type, message, title, isAnswer: true }),
}

/** Short notices that close by themselves: what has been done, and what has failed. */
export const useToast = () => service
