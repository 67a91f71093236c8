import { pause } from '@/lib/pause'
import { onDemand } from '@/shell/root/onDemand'
import { waitUntilIdle } from '@/shell/root/waitUntilIdle'

const QUIET_MS = 3000

/*
 * What stands below the first screen. It comes from top to bottom, so that nothing moves, and stays for the next visit,
 * so that back finds its place.
 */
export const LiveFigures = onDemand(loadFigures)
export const HomeSections = onDemand(loadSections)
export const HomeFooter = onDemand(async () => {
  await loadSections()
  return import('./HomeFooter.vue')
})

async function loadFigures() {
  await waitUntilIdle()
  return import('./LiveFigures.vue')
}

async function loadSections() {
  await loadFigures()
  await somebodyReadsOn()
  return import('./HomeSections.vue')
}

/** A press may be ahead of all that. */
const firstSign = new Promise<void>(resolve => {
  for (const sign of ['scroll', 'pointerdown', 'keydown']) {
    // The event itself isn't kept: it would hold on to the whole screen that it came from.
    window.addEventListener(sign, () => resolve(), { once: true, passive: true })
  }
})

/** On a poor line the first screen and what accompanies it have it to themselves, unless the end is in sight. */
async function somebodyReadsOn() {
  await new Promise(requestAnimationFrame)
  const isEndInSight = document.documentElement.scrollHeight <= window.innerHeight
  if (!isEndInSight && !location.hash) await Promise.race([firstSign, pause(QUIET_MS)])
}
