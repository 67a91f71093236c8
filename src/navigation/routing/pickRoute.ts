import type { NavigationRoute } from '../route'

const leastBy =
  (measure: (route: NavigationRoute) => number) =>
  <Route extends NavigationRoute>(routes: readonly Route[]) =>
    routes.reduce((best, route) => (measure(route) < measure(best) ? route : best))

/* Of several that are equal, the planner's favourite. */

/** With what is reported and jammed along them. */
export const pickQuickestRoute = leastBy(({ duration, durationWithEvents = duration }) => durationWithEvents)
export const pickShortestRoute = leastBy(({ distance }) => distance)
