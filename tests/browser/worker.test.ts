import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { build } from 'vite'
import { startService } from '../../local-service/startService'
import { lookAway } from './assistantSteps'
import { accompanied } from './connected'
import { expect, test as base } from './fixtures'
import { clients } from './service'
import { visit } from './workerReady'

interface Site {
  origin: string
  /** Puts another build in place of the one that is there; its landing page ends with this notice. */
  release(notice: string): Promise<void>
  write(file: string, text: string): Promise<void>
}

const test = base.extend<{ site: Site }>({
  /** A service whose application changes. */
  site: async ({ context }, use) => {
    const folder = await mkdtemp(join(tmpdir(), 'kivrel-'))
    await cp(clients.application, folder, { recursive: true })
    const { origin, close } = await startService({ port: 0, clientDir: folder })
    await use({
      origin,
      async release(notice) {
        process.env.VITE_RIGHTS_NOTICE = notice
        await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: true } })
        delete process.env.VITE_RIGHTS_NOTICE
      },
      write: (file, text) => writeFile(join(folder, file), text),
    })
    await context.close()
    await close()
    await rm(folder, { recursive: true })
  },
})
test.use({ serviceWorkers: 'allow' })

const noConnection = (page: Page) => page.getByRole('heading', { name: 'Нет соединения' })
const signInForm = (page: Page) => page.getByLabel('Email или телефон')

test('opened in a dead spot, it says so and opens by itself', async ({ page, context, allowErrors }) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|status of 503/)
  await visit(page)
  await context.setOffline(true)
  await page.goto('/login')
  await expect(noConnection(page)).toBeVisible()
  await expect(page.getByText('No connection. Kivrel will open')).toBeVisible()
  await expect(page.getByRole('link', { name: 'звоните 112' })).toHaveAttribute('href', 'tel:112')
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(page.getByRole('button', { name: 'Повторить' })).toBeEnabled()
  await context.setOffline(false)
  await expect(signInForm(page)).toBeVisible()
})

test('a line that is connected but dead counts as none until the server is well', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INVALID_HTTP_RESPONSE|status of 50[23]/)
  await visit(page)
  await page.clock.install()
  // Nobody waits for ever, and this journey not even as long as people.
  await context.serviceWorkers()[0]!.evaluate(() => {
    const wait = setTimeout
    Object.assign(globalThis, { setTimeout: (call: () => void, ms = 0) => wait(call, ms / 20) })
  })
  const mend = await Promise.all([
    service.fault({ path: '/login', hold: true, times: 0 }),
    service.fault({ path: '/', cut: true, times: 0 }),
  ])
  await page.goto('/login')
  await expect(noConnection(page)).toBeVisible()
  const restarted = await service.fault({ path: '/', status: 502, times: 0 })
  for (const end of mend) await end()
  async function asked() {
    await page.clock.runFor(5000)
    return service.countReceived({ method: 'HEAD', path: '/' })
  }
  await expect.poll(asked).toBeGreaterThan(1)
  await expect(noConnection(page)).toBeVisible()
  await restarted()
  await page.clock.runFor(5000)
  await expect(signInForm(page)).toBeVisible()
})

test("a server's own error page reaches people as it is", async ({ page, service, allowErrors }) => {
  allowErrors(/status of 500|favicon/)
  await visit(page)
  await service.fault({ path: '/login', status: 500, body: 'Back at nine' })
  const answer = await page.goto('/login')
  expect(answer?.status()).toBe(500)
  await expect(page.getByText('Back at nine')).toBeVisible()
})

/** How wide the picture at an address is for a page that asks anew; 0 when there is none. */
const widthOf = (page: Page, address: string) =>
  page.evaluate(async address => {
    const response = await fetch(address, { cache: 'reload' }).catch(() => null)
    return response?.ok ? (await createImageBitmap(await response.blob())).width : 0
  }, address)

/** Gives the worker an order, and its answer. */
const ask = (page: Page, type: string) =>
  page.evaluate(type => {
    const { port1, port2 } = new MessageChannel()
    navigator.serviceWorker.controller!.postMessage({ type }, [port2])
    return new Promise(resolve => (port1.onmessage = ({ data }) => resolve(data)))
  }, type)

test('the map keeps what it has shown', async ({ page, context, service, allowErrors }) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_FAILED|status of 503|Failed to fetch/)
  const [seen, unseen, satellite] = [
    '/tiles/12/2281/1301.png',
    '/tiles/12/2281/1302.png',
    '/satellite/ArcGIS/rest/services/World_Imagery/MapServer/tile/12/1301/2281',
  ]
  await visit(page)
  expect(await widthOf(page, seen!)).toBe(256)
  expect(await widthOf(page, satellite!)).toBe(256)
  await expect.poll(() => ask(page, 'GET_CACHE_STATS')).toMatchObject({ tilesCount: 2, maxTiles: 3000 })

  // With a network, a picture that can't be had is told: the map may have another.
  const mend = await service.fault({ path: '/*/12/*/*', cut: true, times: 0 })
  expect([await widthOf(page, seen!), await widthOf(page, unseen!)]).toEqual([256, 0])
  await mend()

  const ahead = '/tiles/13/4562/2602.png'
  await page.evaluate(path => {
    const tileUrls = [location.origin + path, `${location.origin}/api/v1/stats`]
    navigator.serviceWorker.controller!.postMessage({ type: 'PREFETCH_TILES', tileUrls })
  }, ahead)
  await expect.poll(() => ask(page, 'GET_CACHE_STATS')).toMatchObject({ tilesCount: 3 })

  await context.setOffline(true)
  const widths = [satellite!, ahead, unseen!].map(address => widthOf(page, address))
  expect(await Promise.all(widths)).toEqual([256, 256, 1])
  expect(await ask(page, 'CLEAR_TILE_CACHE')).toEqual({ success: true })
  expect(await ask(page, 'GET_CACHE_STATS')).toMatchObject({ tilesCount: 0, estimatedSizeMB: '0.0' })
})

test('a new build reaches a page that is open, and one that is opened later', async ({
  context,
  page,
  site,
  allowErrors,
}) => {
  test.slow()
  allowErrors(/status of 404/)
  // The end of the page, which names the build, comes at once to whoever wants to go further down.
  const landing = `${site.origin}/#live-map`
  const loads: string[] = []
  context.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
  await page.clock.install()
  await page.goto(landing)
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await expect(page.getByRole('contentinfo')).toBeAttached()
  expect(loads, 'nobody is torn from the first page').toHaveLength(1)
  await lookAway(page, true)
  await expect.poll(() => loads.length).toBe(2)
  await expect(page.getByRole('contentinfo')).toBeAttached()

  await site.release('Второй выпуск')
  await page.clock.fastForward(61_000)
  await expect(page.getByText('Второй выпуск')).toBeAttached()
  expect(loads).toHaveLength(3)
  await page.close()

  await site.release('Третий выпуск')
  const later = await context.newPage()
  await later.goto(landing)
  await expect(later.getByText('Третий выпуск')).toBeAttached()
  await expect.poll(() => loads.length, 'its worker takes over').toBe(5)
  await expect(later.getByText('Третий выпуск')).toBeAttached()
})

for (const [who, first, next] of [
  ['a guest', '/legal', '/'],
  ['a driver', '/dashboard', '/profile'],
] as const)
  test(`${who} who is new here gets the reload for the worker in one with the next screen, and finds back`, async ({
    page,
    signIn,
  }) => {
    const loads: string[] = []
    page.on(
      'request',
      request => request.isNavigationRequest() && loads.push(new URL(request.url()).pathname),
    )
    // Either the window scrolls or the frame above the navigation.
    const scroll = (by: number) =>
      page.evaluate(by => {
        const frame = document.querySelector('.route-viewport--bottom-nav-inset') ?? document.documentElement
        frame.scrollTop += by
        return frame.scrollTop
      }, by)
    if (who === 'a driver') await signIn(page, 'anna')
    await page.goto(first)
    await page.waitForFunction(() => navigator.serviceWorker.controller)
    await accompanied(page)
    await expect.poll(() => scroll(500)).toBeGreaterThanOrEqual(500)
    const place = await scroll(0)
    await page.evaluate(`void setTimeout(() => __appRouter.push("${next}"))`)
    await expect.poll(() => loads).toEqual([first, next])
    await accompanied(page)
    expect(await scroll(0), 'the next screen begins at its top').toBe(0)
    await page.evaluate(() => void setTimeout(() => history.back()))
    await expect(page).toHaveURL(first)
    await expect.poll(() => scroll(0)).toBe(place)
    expect(loads).toHaveLength(2)
  })

test('who is new here and calls for help doesn’t wait for that reload', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await accompanied(page)
  await page.evaluate(() => document.body.classList.add('first-page'))
  await page.getByRole('link', { name: 'SOS' }).last().click()
  await expect(page.getByRole('radio', { name: 'Прокол колеса' })).toBeVisible()
  await expect(page.locator('body')).toHaveClass(/first-page/)
})

test('who is new here and goes back before that reload isn’t led in circles', async ({
  page,
  service,
  signIn,
}) => {
  await signIn(page, 'anna')
  const bring = await service.fault({ path: '/service-worker.js', hold: true, times: 0 })
  await page.goto('/dashboard')
  await accompanied(page)
  await page.evaluate("__appRouter.push('/favorites')")
  await bring()
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  const goBack = () => page.evaluate(() => void setTimeout(() => history.back()))
  await goBack()
  await expect(page).toHaveURL('/dashboard')
  await accompanied(page)
  await goBack()
  await expect(page.getByText('Нажмите ещё раз')).toBeVisible()
  await expect(page).toHaveURL('/dashboard')
})

for (const signsOut of [true, false]) {
  test(`a broken installation is freed, ${signsOut ? 'with' : 'without'} a sign-out`, async ({
    page,
    site,
  }) => {
    await site.write(
      'broken.js',
      "onfetch = event => /reset/.test(event.request.url) || event.respondWith(new Response('Broken'))",
    )
    await page.goto(`${site.origin}/reset-sw`)
    await page.evaluate(async () => {
      await navigator.serviceWorker.register('/broken.js')
      await navigator.serviceWorker.ready
      await caches.open('<b>old</b>')
      localStorage.setItem('themeMode', 'dark')
      sessionStorage.setItem('old', 'yes')
    })
    await page.goto(site.origin)
    await expect(page.getByText('Broken')).toBeVisible()

    await page.goto(`${site.origin}/reset-sw`)
    await expect(page.getByRole('status')).toContainText('Service Workers: 1Кеши: 1(<b>old</b>)')
    page.on('dialog', dialog => (signsOut ? dialog.accept() : dialog.dismiss()))
    await page.getByRole('button', { name: 'Сбросить Service Worker' }).click()
    await expect(page.getByRole('status')).toContainText('Кеш удалён: <b>old</b>')
    await expect(page.getByRole('status')).toContainText('Сброс завершён!')
    const kept = await page.evaluate(() => [localStorage.getItem('themeMode'), sessionStorage.getItem('old')])
    expect(kept).toEqual([signsOut ? null : 'dark', null])
    await expect(page).toHaveURL(`${site.origin}/`)
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  })
}
