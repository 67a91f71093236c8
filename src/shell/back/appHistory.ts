import { createWebHistory, type HistoryState, type RouterHistory } from 'vue-router'
import { listen } from '@/lib/listen'

/** Browsers keep about as many entries before the one that is shown. */
const MOST = 49

let history: RouterHistory

let backHandler: (() => void) | null = null
let isReturning = false
let isLeaving = false
/** The application itself has taken the step, or the router, where a screen has kept somebody. */
let isOwnStep = false

/**
 * The screens of this visit that lie behind the one shown, the latest last. Each entry carries them, also through a
 * reload: browsers tell nobody what theirs are. The entry at the bottom has none.
 */
export const previousPaths = ({ behind }: HistoryState) => (behind ?? []) as string[]
const behindNext = () => [...previousPaths(history.state), history.location].slice(-MOST)

/**
 * The router's history. The browser tells of a back action only when it has happened, and calls the listeners in
 * the order of their registration: the one here comes before the router's and can keep the event from it.
 */
export function createAppHistory() {
  listen(window, 'popstate', event => {
    // A link within the page has made this entry, which is no step back.
    if (!event.state) return window.history.replaceState({ behind: behindNext() }, '')
    const stepsBack = Number(history.state.position) - event.state.position
    if (!backHandler || isOwnStep || !(stepsBack > 0 || isReturning)) {
      isOwnStep = false
      return
    }
    event.stopImmediatePropagation()
    if (isLeaving) {
      isLeaving = false
      window.history.back()
    } else if (stepsBack > 0) {
      // Browsers pass over entries that nobody's touch has made, so none may be added here.
      isReturning = true
      window.history.go(stepsBack)
    } else {
      isReturning = false
      backHandler()
    }
  })

  history = createWebHistory('/')
  const { push, go } = history
  history.push = (to, data) => push(to, { behind: behindNext(), ...data })
  history.go = (...way) => {
    isOwnStep = true
    go(...way)
  }
  return history
}

/**
 * What answers back actions instead of the router; null leaves them to the router again. The browser returns to
 * the entry of the screen first.
 */
export function setBackHandler(handler: (() => void) | null) {
  backHandler = handler
  layFloor()
}

/** Under the first screen of a visit lies one entry more, so that the way back from it ends inside there, too. */
export function layFloor() {
  const { location, state } = history
  if (!backHandler || state.behind) return
  // The screen keeps its position, by which the place is remembered where it was left. Whoever finds nowhere to leave to
  // goes on from the floor, which then needs one of its own.
  window.history.replaceState({ ...state, behind: undefined, position: Number(state.position) - 1 }, '')
  history.push(location, { back: null, behind: [] })
}

/** To an entry before this one, where the application knows that it wants to go there: nobody else answers. */
export function stepBack(steps = 1) {
  isOwnStep = true
  window.history.go(-steps)
}

/** Leaves the application for whatever was there before it. */
export function leaveApp() {
  // First to its floor: browsers ignore a jump beyond their first entry. Where nothing lies before the visit, it ends
  // there, and the next back action leaves.
  isLeaving = true
  window.history.go(-Math.min(previousPaths(history.state).length + 1, window.history.length - 1))
}
