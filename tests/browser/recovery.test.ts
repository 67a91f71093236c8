import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { visit } from './workerReady'

test.use({ serviceWorkers: 'allow' })

const script = '/assets/NotFoundView-*.js'
const screen = (page: Page) => page.getByRole('heading', { name: 'Такой страницы нет' })
const dialog = (page: Page) => page.getByRole('alertdialog', { name: 'Обновление не загрузилось' })
const promise = (page: Page) => page.getByText('Экран откроется сам')
const goTo = (page: Page, path: string) => page.evaluate(`void __appRouter.push('${path}')`)

test('a page whose script is gone is loaded once more, and asks past the cache', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/404/, /Failed to fetch dynamically imported module/)
  const loads = await visit(page)
  await service.fault({ path: script, status: 404, times: 2 })
  await page.goto('/nowhere')
  await expect(screen(page)).toBeVisible()
  await expect(page).toHaveURL('/nowhere')
  const requests = await service.received({ path: script })
  expect(requests.map(({ headers }) => headers?.['cache-control'])).toEqual([
    undefined,
    'no-cache',
    'no-cache',
  ])

  // The address stays as it is now, also when the router writes it again.
  await goTo(page, '/login')
  await expect(page).toHaveURL('/login')
  await page.goBack()
  await expect(page).toHaveURL('/nowhere')
  expect(loads).toHaveLength(2)
})

test('a screen that stays away brings a dialog, which tries again', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/404/, /Failed to fetch dynamically imported module/, /recovery-перезагрузки/)
  const loads = await visit(page)
  const publish = await service.fault({ path: script, status: 404, times: 0 })
  await page.goto('/nowhere')
  await expect(dialog(page)).toBeVisible()
  expect(loads).toHaveLength(2)
  await publish()
  await dialog(page).getByRole('button', { name: 'Повторить' }).click()
  await expect(screen(page)).toBeVisible()
  await expect(page).toHaveURL('/nowhere')
  expect(loads).toHaveLength(3)
})

test('a line that is dead costs nobody the screen that is there', async ({ page, service, allowErrors }) => {
  allowErrors(/ERR_INVALID_HTTP_RESPONSE/)
  const loads = await visit(page)
  const mend = await Promise.all(['/', script].map(path => service.fault({ path, cut: true, times: 0 })))
  await goTo(page, '/nowhere')
  await expect(promise(page)).toBeVisible()
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  for (const end of mend) await end()
  await expect(screen(page)).toBeVisible()
  expect(loads).toEqual([])
})

test('without a network the screen stays that is there, and the next one comes with the network', async ({
  page,
  context,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED/)
  const loads = await visit(page)
  await context.setOffline(true)
  await goTo(page, '/nowhere')
  await expect(promise(page)).toBeVisible()
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  await expect(dialog(page)).toBeHidden()

  // Whoever begins something here, or goes elsewhere, isn't called away.
  const account = page.getByLabel('Email или телефон')
  await account.fill('anna@kivrel.example')
  await context.setOffline(false)
  await expect(page.getByText('Нет доступа к интернету')).toBeHidden()
  await expect(promise(page)).toBeHidden()
  await account.clear()

  await context.setOffline(true)
  await goTo(page, '/nowhere')
  await expect(promise(page)).toBeVisible()
  await goTo(page, '/login?redirect=/map')
  await expect(promise(page)).toBeHidden()
  await context.setOffline(false)
  await expect(page.getByText('Нет доступа к интернету')).toBeHidden()
  await expect(page).toHaveURL('/login?redirect=/map')

  await context.setOffline(true)
  await goTo(page, '/nowhere')
  await expect(promise(page)).toBeVisible()
  await context.setOffline(false)
  await expect(screen(page)).toBeVisible()
  expect(loads).toEqual([])
})

test.describe('a phone that needn’t save data', () => {
  test.use({ savesData: false })

  test('in a dead spot the map opens, and the way to help', async ({
    page,
    context,
    signIn,
    allowErrors,
  }) => {
    allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_NETWORK/)
    await signIn(page, 'anna')
    const brought = page.waitForEvent('requestfinished', request =>
      /MyResponsesView-.*js$/.test(request.url()),
    )
    await page.goto('/dashboard')
    await brought
    await context.setOffline(true)
    const navigation = page.getByRole('navigation', { name: 'Мобильная' })
    await navigation.getByRole('link', { name: 'Карта' }).click()
    await page.getByRole('button', { name: 'Показать активные заявки' }).click()
    await expect(page.getByRole('heading', { name: 'Активные заявки' })).toBeVisible()
    await navigation.getByRole('link', { name: 'SOS Помощь' }).click()
    await expect(page.getByRole('heading', { name: 'Тип проблемы' })).toBeVisible()
    await goTo(page, '/direct-chat/1')
    await expect(page.getByRole('heading', { name: 'Чат', exact: true })).toBeVisible()
  })
})

for (const former of ['/service-worker.js?v=1.3.366', '/sw']) {
  test(`the worker of a new release takes over from ${former} with one reload`, async ({ page }) => {
    await page.goto('/reset-sw')
    await page.evaluate(async former => {
      await navigator.serviceWorker.register(former)
      await navigator.serviceWorker.ready
      for (const name of ['kivrel-map-tiles-v2', 'kivrel-native-map-tiles-v2']) await caches.open(name)
    }, former)
    const loads: string[] = []
    page.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
    await page.goto('/login')
    await page.waitForFunction(() => {
      const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
      const isOfRelease = navigator.serviceWorker.controller?.scriptURL.endsWith('1.3.367')
      return isOfRelease && visit?.type === 'reload' && visit.loadEventEnd
    })
    expect(loads).toHaveLength(2)
    const names = await page.evaluate(() => caches.keys())
    expect(names.filter(name => name.includes('map-tiles'))).toEqual(['kivrel-native-map-tiles-v2'])
  })
}

test('the worker clears what a release has stored, and nothing else', async ({ page }) => {
  await visit(page)
  const [answer, left] = await page.evaluate(async () => {
    for (const name of ['kivrel-v1.3.366', 'kivrel-map-tiles-v3']) await caches.open(name)
    const { port1, port2 } = new MessageChannel()
    const answer = new Promise(resolve => (port1.onmessage = ({ data }) => resolve(data)))
    navigator.serviceWorker.controller!.postMessage({ type: 'CLEAR_CACHE' }, [port2])
    return [await answer, await caches.keys()]
  })
  expect(answer).toEqual({ type: 'CACHE_CLEARED', version: '1.3.367' })
  expect(left).toContain('kivrel-map-tiles-v3')
  expect(left).not.toContain('kivrel-v1.3.366')
})

test.describe('on a first visit', () => {
  test.use({ serviceWorkers: 'block' })

  for (const file of ['main-*.js', 'main-*.css', 'LoginView-*.js']) {
    test(`a page that the browser keeps in place of ${file} shuts nobody out`, async ({
      page,
      service,
      allowErrors,
    }) => {
      allowErrors(/MIME type/)
      await service.fault({ path: `/assets/${file}`, body: '<!doctype html>', kept: true })
      await page.goto('/login')
      await expect(page.getByRole('button', { name: 'Войти', exact: true })).toHaveCSS('min-height', '54px')
    })
  }

  /** The page asks for what a script imports together with it. */
  async function findImportOf(script: RegExp, page: Page) {
    const asked: string[] = []
    page.on('request', request => asked.push(new URL(request.url()).pathname))
    await page.goto('/register')
    await expect(page.locator('.toasts')).toBeAttached()
    await page.close()
    return asked[asked.findIndex(path => script.test(path)) + 1]!
  }

  test('scripts that get lost cost nobody what they type', async ({
    page,
    browser,
    service,
    allowErrors,
  }) => {
    test.slow()
    allowErrors(/Failed to load resource/)
    // What accompanies the screens, a script that it imports, and its styles.
    const files = [
      '/assets/AppCompanions-*.js',
      await findImportOf(/AppCompanions-.*js$/, await browser.newPage()),
      '/assets/AppCompanions-*.css',
    ]
    const mend = await Promise.all(files.map(path => service.fault({ path, cut: true, times: 0 })))
    const loads: string[] = []
    page.on('request', request => request.isNavigationRequest() && loads.push(request.url()))
    await page.goto('/register')
    const name = page.getByLabel('Ваше имя')
    await name.fill('Анна')
    for (const [index, path] of files.entries()) {
      // More often than a page is asked for before it would be loaded again.
      await expect
        .poll(async () => (await service.received({ path })).length, { timeout: 30_000 })
        .toBeGreaterThan(3)
      await name.pressSequentially('!')
      await mend[index]!()
    }
    await expect(page.locator('.toasts')).toBeAttached({ timeout: 10_000 })
    await expect(name).toHaveValue('Анна!!!')
    expect(loads).toHaveLength(1)
  })
})
