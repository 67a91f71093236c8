import { pause } from './pause'

const LOOK_EVERY_MS = 100

/** Looks again and again until it is so, or until the patience is over. */
export async function waitUntil(isSo: () => unknown, patienceMs: number) {
  const end = performance.now() + patienceMs
  while (!isSo() && performance.now() < end) await pause(LOOK_EVERY_MS)
}
