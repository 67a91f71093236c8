/** For what moves by script; the rest is told in the styles. */
export const prefersLessMotion = (): boolean =>
  window.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false
