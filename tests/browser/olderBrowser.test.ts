import type { BrowserContext } from '@playwright/test'
import { talk, test } from './calls/callSteps'

/** Takes from the pages of a device what Chrome 92 lacks. Phones with Android 5 get none after 95. */
const makeOld = async (device: BrowserContext) => {
  await device.addInitScript(() => {
    const missing = new Map<object, string[]>([
      [globalThis, ['structuredClone']],
      [Object, ['hasOwn', 'groupBy']],
      [AbortSignal, ['any', 'timeout']],
      [AbortSignal.prototype, ['reason', 'throwIfAborted']],
      [Array.prototype, ['findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']],
    ])
    for (const [home, names] of missing) for (const name of names) Reflect.deleteProperty(home, name)
  })
}

test('two people with old phones call each other', async ({ openReachable }) => {
  await talk(await openReachable('anna', '/', makeOld), await openReachable('igor', '/', makeOld))
})
