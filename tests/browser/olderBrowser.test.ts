import type { BrowserContext } from '@playwright/test'
import { talk, test } from './calls/callSteps'
import { expect } from './fixtures'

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

test('a browser that is too old for the application says so', async ({ page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'at'))
  await page.goto('/')
  await expect(page.getByRole('alert')).toContainText('Этот браузер слишком старый')
  expect(await page.evaluate(() => '__appRouter' in window), 'the application stays away').toBe(false)
})
