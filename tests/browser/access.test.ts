import { devices, type Page } from '@playwright/test'
import { connected } from './connected'
import { expect, test } from './fixtures'
import type { TestService } from './service'
import { signInAdmin } from './signInAdmin'

test('whoever must sign in while the page recovers returns to a clean address', async ({ page }) => {
  await page.goto('/my-requests?tab=2&__kv_module_recovery=1.3.367:1')
  await expect(page).toHaveURL('/login?redirect=/my-requests?tab=2')
})

test('the sign-in is one press away from the first page, and a filled-in password can be sent at once', async ({
  page,
}) => {
  await page.goto('/')
  await page.getByRole('link', { name: 'Войти' }).first().click()
  await expect(page).toHaveURL('/login')
  const button = page.getByRole('button', { name: 'Войти' })
  await expect(button).toBeDisabled()
  const browser = await page.context().newCDPSession(page)
  for (const domain of ['DOM', 'CSS'] as const) await browser.send(`${domain}.enable`)
  const { root } = await browser.send('DOM.getDocument')
  const password = { nodeId: root.nodeId, selector: '[type=password]' }
  const { nodeId } = await browser.send('DOM.querySelector', password)
  await browser.send('CSS.forcePseudoState', { nodeId, forcedPseudoClasses: ['autofill'] })
  await expect(button).toBeEnabled()
})

/** The service has confirmed the sign-in that the page has opened with. */
const accepted = (page: Page) =>
  page.waitForFunction("__appStores._s.get('auth')?.authBootstrapState === 'verified'")

/** The service was asked once for a new token, and the sign-in leads back to where the person was. */
async function hasLedToSignIn(page: Page, service: TestService, path: string) {
  await expect(page).toHaveURL(({ pathname }) => pathname === '/login')
  expect(new URL(page.url()).searchParams.get('redirect')).toBe(path)
  expect(await service.countReceived({ path: '/api/v1/auth/refresh' }), 'asked more than once').toBe(1)
}

test('a sign-in that has ended before the page opens leads to a new one', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401/)
  await signIn(page, 'anna')
  await service.tokens('end')
  await page.goto('/my-requests?tab=2')
  await hasLedToSignIn(page, service, '/my-requests?tab=2')
})

for (const [moment, path, askService] of [
  [
    'on an open page',
    '/my-requests?tab=2',
    (page: Page) => page.evaluate("__appStores._s.get('auth').refreshUser()"),
  ],
  [
    'where the screen asks for nothing',
    '/create-request',
    (_: Page, service: TestService) => service.sockets('disconnect'),
  ],
] as const) {
  test(`a sign-in that the service refuses ${moment} leads to a new one`, async ({
    page,
    service,
    signIn,
    allowErrors,
  }) => {
    allowErrors(/401/)
    await signIn(page, 'anna')
    await page.goto(path)
    await accepted(page)
    await connected(service, 'anna')
    await service.tokens('end')
    await askService(page, service)
    await hasLedToSignIn(page, service, path)
  })
}

test('a sign-in refused while a screen is on its way leads back to that screen', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401/)
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await accepted(page)
  const bring = await service.fault({ path: '/assets/MyRequestsView-*.js', hold: true, times: 0 })
  await page.evaluate("void __appRouter.push('/my-requests')")
  await service.tokens('end')
  await page.evaluate("__appStores._s.get('auth').refreshUser()")
  await expect(page).toHaveURL('/login?redirect=/my-requests')
  await bring()
})

test.describe('on a computer', () => {
  test.use({ userAgent: devices['Desktop Chrome'].userAgent })

  test('back leads past the screens that are closed after signing out', async ({
    page,
    signIn,
    allowErrors,
  }) => {
    allowErrors(/favicon|401/)
    await signIn(page, 'anna')
    await page.goto('/icons/icon-192x192.png')
    await page.goto('/dashboard')
    await page.getByRole('link', { name: 'Профиль', exact: true }).click()
    await expect(page).toHaveURL('/profile')
    await page.evaluate("__appStores._s.get('auth').logout()")
    await page.evaluate("__appRouter.replace('/login')")
    await page.goBack()
    await expect(page).toHaveURL('/login?redirect=/dashboard')
    await page.goBack()
    await expect(page).toHaveURL('/icons/icon-192x192.png')
  })
})

test('back finds a screen where it was left, and a link begins at the top', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/friends')
  const viewport = page.locator('.route-viewport')
  await viewport.evaluate(frame => {
    frame.insertAdjacentHTML(
      'beforeend',
      '<p id="far" style="margin-top: 2000px; height: 900px; scroll-margin-top: 30px">',
    )
    frame.insertAdjacentHTML('afterbegin', '<p id="above" style="height: 300px">')
    frame.scrollTop = 800
  })
  const top = () => viewport.evaluate(frame => frame.scrollTop)

  await page.getByRole('link', { name: 'Чаты', exact: true }).click()
  await expect.poll(top).toBe(0)
  // Screens fetch what they show, also what stands above.
  const above = page.locator('#above')
  for (const [part, ms] of [
    [page.locator('#far'), 500],
    [above, 1500],
  ] as const)
    await part.evaluate((element: HTMLElement, ms) => {
      element.hidden = true
      setTimeout(() => (element.hidden = false), ms)
    }, ms)
  await page.goBack()
  await above.waitFor()
  await expect.poll(top).toBe(800)

  await page.evaluate("__appRouter.push('/support')")
  const support = viewport.locator('.split-frame')
  await support.waitFor()
  await page.goBack()
  await expect(support).toHaveCount(0)
  expect(await top(), 'the screen that goes takes no room').toBe(800)

  // Where another tab was left, the first one begins at its top.
  const [all, colleagues] = ['Все', 'Коллеги'].map(name => page.getByRole('tab', { name }))
  await colleagues!.click()
  await viewport.evaluate(frame => (frame.scrollTop = 800))
  await page.getByRole('link', { name: 'Чаты', exact: true }).click()
  await expect.poll(top).toBe(0)
  await page.goBack()
  await expect(all!).toHaveAttribute('aria-selected', 'true')
  expect(await top()).toBe(0)
  for (const name of ['Чаты', 'Профиль']) await page.getByRole('link', { name, exact: true }).click()
  await expect.poll(top).toBe(0)

  await page.evaluate(() => Object(window).__appRouter.push('/friends#far'))
  // Clear of what stays at the top of a screen, by 10rem and what the part itself asks for
  await expect
    .poll(() => page.locator('#far').evaluate(part => part.getBoundingClientRect().top))
    .toBeCloseTo(190, 0)
})

test('an administrator stays only as long as the service agrees', async ({ page, service, allowErrors }) => {
  allowErrors(/423/)
  const admin = await signInAdmin(page, service)
  await page.goto('/admin/login')
  await expect(page).toHaveURL('/admin/dashboard')
  await service.change('admins', admin.id, { locked: true })
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(page).toHaveURL('/admin/login?redirect=/admin/dashboard')
})
