/** For what moves by script; the rest is told in the styles. */
export const prefersLessMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches
