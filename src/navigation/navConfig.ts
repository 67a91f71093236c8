/** What the parts of the navigator agree on. */
export const NAV_CONFIG = Object.freeze({
  /** Metres from the destination, and from the end of the route, within which somebody has arrived. */
  arrivalDistance: 30,
  /** Metres from the route that may be more than a rough position. */
  deviationThreshold: 30,
  /** How often in a row a position must lie off the route. */
  deviationThresholdCount: 2,
  /** Metres within which a position can belong to the route at all. */
  snapToRouteDistance: 65,
  recalculateCooldown: 10_000,
  /** Whoever is slower, in km/h, hears nothing twice for longer. */
  minSpeedForVoice: 3,
  /** From this speed on, in km/h, the edges of the screen darken. */
  tunnelVisionSpeed: 6,
  /** Seconds for which a position can be foretold. */
  maxPredictionTime: 10,
})
