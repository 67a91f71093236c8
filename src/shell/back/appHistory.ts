import { createWebHistory, type RouterHistory } from 'vue-router'
import { listen } from '@/lib/listen'

let history: RouterHistory
/** Position of the entry on which the person came in; all entries of the visit carry it, also through reloads. */
let visitStart: number

let answerBack: (() => void) | null = null
let isReturning = false
let isLeaving = false
/** The application itself has taken the step. */
let isOwnStep = false

/**
 * The router's history. The browser tells of a back action only when it has happened, and calls the listeners in
 * the order of their registration: the one here comes before the router's and can keep the event from it.
 */
export function createAppHistory() {
  listen(window, 'popstate', event => {
    // A link within the page has made this entry, which is no step back.
    if (!event.state) return window.history.replaceState({ visitStart }, '')
    const stepsBack = Number(history.state.position) - event.state.position
    if (!answerBack || isOwnStep || !(stepsBack > 0 || isReturning)) {
      isOwnStep = false
      return
    }
    event.stopImmediatePropagation()
    if (isLeaving) isLeaving = false
    else if (stepsBack > 0) {
      // Browsers pass over entries that nobody's touch has made, so none may be added here.
      isReturning = true
      window.history.go(stepsBack)
    } else {
      isReturning = false
      answerBack()
    }
  })

  history = createWebHistory('/')
  const { push, state } = history
  visitStart = Number(state.visitStart ?? state.position)
  history.push = (to, data) => push(to, { ...data, visitStart })
  return history
}

/**
 * Whoever answers back actions instead of the router; null leaves them to the router again. The browser returns to
 * the entry of the screen first, and under the first screen lies one entry more: it ends inside there, too.
 */
export function interceptBack(answer: (() => void) | null) {
  answerBack = answer
  const { location, state, push } = history
  if (answer && state.position === visitStart) push(location, { back: null, fake: true })
}

/** To the entry before this one, where the application knows that it wants to go there: nobody else answers. */
export function stepBack() {
  isOwnStep = true
  window.history.back()
}

/** Leaves the application for whatever was there before it. */
export function leaveVisit() {
  // Where nothing lies before the visit, this ends on its first entry, and the next back action leaves.
  isLeaving = true
  const entries = Number(history.state.position) - visitStart + 1
  // Browsers keep about 50 entries and ignore a jump beyond them.
  window.history.go(-Math.min(entries, window.history.length - 1))
}
