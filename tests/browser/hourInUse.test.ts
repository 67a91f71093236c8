import type { Page } from '@playwright/test'
import type { Router } from 'vue-router'
import { idOf } from '../../local-service/demo'
import { chatOf } from './chat/chatSteps'
import { expect, test } from './fixtures'
import { signInAdmin } from './signInAdmin'

declare const __appRouter: Router

/** How often people go through all screens. With 60, it is an hour that people spend in the application. */
const ROUNDS = Number(process.env.ROUNDS || 2)
/** Far less than any screen has. */
const FEW = 40

// Only a machine that is busy with much else takes so long.
test.setTimeout(90_000 + ROUNDS * 90_000)

/** The addresses of all screens for administrators, or of all others. */
const addressesOf = (page: Page, areOfAdmins: boolean) =>
  page.evaluate(
    areOfAdmins =>
      __appRouter
        .getRoutes()
        .filter(({ redirect, meta }) => !redirect && Boolean(meta.requiresAdmin) === areOfAdmins)
        .map(({ path }) => path),
    areOfAdmins,
  )

for (const [who, isAdmin] of [
  ['A driver', false],
  ['An administrator', true],
] as const) {
  test(`${who} who goes through all screens again and again leaves nothing of them in memory`, async ({
    page,
    service,
    signIn,
  }) => {
    await service.reset('demo')
    const { requests } = await service.state()
    const ids: Record<string, string> = {
      requestId: requests.find(({ user_id }) => user_id === idOf('anna'))!.id,
      chatId: await chatOf(service, 'anna', 'olga'),
      id: idOf('igor'),
    }
    await signIn(page, 'anna')
    await signInAdmin(page, service)
    await page.goto('/legal')
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
    const addresses = (await addressesOf(page, isAdmin)).map(path =>
      path.replace(/:(\w+).*/, (_, name: string) => ids[name] ?? 'nowhere'),
    )
    const countLeft = await countWhatIsKept(page)

    let first = 0
    for (let round = 1; round <= ROUNDS; round++) {
      // People don't wait until the map is complete.
      await service.fault({ path: '/tiles/*/*/*.png', hold: true })
      for (const address of [...addresses, '/legal']) await follow(page, address)
      if (round === 1) first = await countLeft()
      else await expect.poll(countLeft, `after round ${round}`).toBeLessThan(first + FEW)
    }
  })
}

/** As a link inside the application does. */
async function follow(page: Page, address: string) {
  await page.evaluate(address => __appRouter.push(address), address)
  await expect(page.locator('[aria-busy="true"]')).toHaveCount(0)
}

/** Nodes and listeners that the page still holds, in sight or not. Whatever stays behind of a screen holds some. */
async function countWhatIsKept(page: Page) {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Performance.enable')
  return async () => {
    await browser.send('HeapProfiler.collectGarbage')
    const { metrics } = await browser.send('Performance.getMetrics')
    const read = (wanted: string) => metrics.find(({ name }) => name === wanted)!.value
    return read('Nodes') + read('JSEventListeners')
  }
}
