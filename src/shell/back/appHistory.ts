import { createWebHistory } from 'vue-router'
import { listen } from '@/lib/listen'
import { sessionStore } from '@/lib/safeStorage'

/** Position of the entry on which the person came in; reloads keep it. */
const VISIT_START = 'kivrel:visit-start'

let answerBack: (() => void) | null = null

/**
 * The router's history. The browser tells of a back action only when it has happened, and calls the listeners in
 * the order of their registration: the one here comes before the router's and can keep the event from it.
 */
export function createAppHistory() {
  const isNewVisit = !window.history.state
  listen(window, 'popstate', event => {
    if (!answerBack) return
    event.stopImmediatePropagation()
    answerBack()
  })
  const history = createWebHistory('/')
  if (isNewVisit) sessionStore.write(VISIT_START, String(history.state.position))
  return history
}

/** Whoever answers back actions instead of the router; null leaves them to the router again. */
export function interceptBack(answer: (() => void) | null) {
  answerBack = answer
}

/** Leaves the application for whatever was there before it. */
export function leaveVisit() {
  // Where nothing lies before the visit, this ends on its first entry. The router must not follow there: it would
  // lead a signed-in person forward again. The next back action then leaves.
  interceptBack(() => interceptBack(null))
  const { position = 0 } = window.history.state ?? {}
  const entries = position - Number(sessionStore.read(VISIT_START)) + 1
  // Browsers keep about 50 entries and ignore a jump beyond them.
  window.history.go(-Math.min(Math.max(1, entries), window.history.length - 1))
}
