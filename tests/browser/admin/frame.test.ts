/*
 * Tests what surrounds the screens of the administration: sign-in and its redirects, rights that
 * change while a screen is open, room on small displays, and which files get loaded. Several tests
 * begin in the middle of work, with an editor and a deletion dialog open, and then take away the
 * session or a right, to see that nothing of it stays on the screen. Changes of accounts go
 * straight to the service; the page learns of them through a refused request, a focus event or
 * storage shared between tabs.
 */
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import type { Router } from 'vue-router'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'
import { clients, type TestService } from '../service'

// Where list and editor stand side by side.
test.use({ viewport: { width: 1280, height: 800 } })

/**
 * Exists as a global in the browser page, so it may be used only inside page.evaluate, not in the
 * test's own process.
 */
declare const __appRouter: Router

/**
 * The query is there to show that a redirect brings people back to the full address and not just
 * to the path.
 */
const BLOCKS = '/admin/blocks?from=letter'
const editor = (page: Page) => page.getByRole('complementary', { name: /блок/ })
const deletion = (page: Page) => page.getByRole('dialog', { name: 'Удалить карточку?' })

/** The blocks, with an editor half written and a deletion about to be agreed to. */
async function openInTheMiddle(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto(BLOCKS)
  await page.getByRole('button', { name: 'Добавить блок' }).click()
  await editor(page).getByLabel('Заголовок на русском').fill('Мойка')
  await page.getByRole('button', { name: 'Удалить блок «АЗС «Маяк»»' }).click()
  await deletion(page).getByLabel('Точный заголовок').fill('АЗС «Маяк»')
}

/**
 * Hidden also holds for what doesn't exist, even on a blank page. Callers therefore check the
 * address or some content as well.
 */
async function expectNothingLeft(page: Page) {
  await expect(deletion(page)).toBeHidden()
  await expect(editor(page)).toBeHidden()
}

/** As a page does it, and all its tabs hear. */
async function signInThere(tab: Page, service: TestService, username: string) {
  const { admin, token } = await service.adminSession(username)
  const stored = { admin: JSON.stringify(admin), adminToken: token }
  // The browser sends storage events to the other pages of the same origin, not to the one that
  // writes. That is why this must run in a different tab from the one under test.
  await tab.evaluate(stored => Object.assign(localStorage, stored), stored)
}

async function fillAdminSignIn(page: Page, username: string) {
  await page.getByLabel('Имя пользователя или email').fill(username)
  // An exact match keeps out other controls whose label merely contains the word.
  await page.getByLabel('Пароль', { exact: true }).fill('Kivrel-admin-2026')
  await page.getByRole('button', { name: 'Войти в панель' }).click()
}

test('a refused sign-in leaves nothing to press, and leads back to where people were', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/423|401/)
  await openInTheMiddle(page, service)
  // Locking the account behind the page's back makes the next request, here the deletion, the one
  // that is refused.
  await service.change('admins', '1', { locked: true })
  await deletion(page).getByRole('button', { name: 'Удалить навсегда' }).click()
  // The equals sign inside the redirect may be encoded or not; both lead to the same place.
  await expect(page).toHaveURL(/\/admin\/login\?redirect=\/admin\/blocks\?from(=|%3D)letter$/)
  await expectNothingLeft(page)

  await service.change('admins', '1', { locked: false })
  await fillAdminSignIn(page, 'admin')
  await expect(page).toHaveURL(BLOCKS)
  // The card is still listed, so the refused deletion deleted nothing.
  await expect(page.getByText('АЗС «Маяк»')).toBeVisible()
})

test('another sign-in in another tab begins each screen anew, as far as its rights go', async ({
  page,
  context,
  service,
}) => {
  await openInTheMiddle(page, service)
  const other = await context.newPage()
  // Some page of the same origin has to be open before localStorage can be written; which one
  // doesn't matter.
  await other.goto('/nowhere')
  // It is the same person with a new session, and still the half-written work must go. The address
  // may stay, because the rights still allow it.
  await signInThere(other, service, 'admin')
  await expectNothingLeft(page)
  await expect(page).toHaveURL(BLOCKS)
  await expect(page.getByText('АЗС «Маяк»')).toBeVisible()

  // This account has no right to the blocks, so the screen is left for the dashboard and its link
  // disappears from the menu.
  await signInThere(other, service, 'kirill')
  await expect(page).toHaveURL('/admin/dashboard')
  const sections = page.getByRole('navigation', { name: 'Разделы админ-панели' })
  await expect(sections.getByRole('link', { name: 'Пользователи' })).toBeVisible()
  await expect(sections.getByRole('link', { name: 'Блоки сайта' })).toBeHidden()
})

test('a right that is taken away closes its screen', async ({ page, service }) => {
  await openInTheMiddle(page, service)
  await service.change('admins', '1', { role: 'admin', permissions: { logs_access: true } })
  // A focus event makes the page check its rights again. With logs_access alone left, the log is
  // where it ends up.
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(page).toHaveURL('/admin/logs')
  await expectNothingLeft(page)
})

test('that rights can’t be confirmed is said until they are, and leaves the title its room', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/503/)
  await page.setViewportSize({ width: 320, height: 640 })
  await signInAdmin(page, service)
  await page.goto('/admin/assistant')
  const title = page.getByRole('heading', { name: 'AI-помощник администратора' })
  await expect(title).toBeVisible()
  // One faulty reply is enough: the first check runs into it, the second gets a proper answer and
  // the notice goes away.
  await service.fault({ path: '/api/v1/admin/profile', status: 503 })
  const check = () => page.evaluate(() => dispatchEvent(new Event('focus')))
  await check()
  await expect(page.getByText('Права не обновлены')).toBeVisible()
  // On a display 320 wide the notice competes with the title for room; more than 120 must be left
  // to the title.
  expect((await title.boundingBox())!.width).toBeGreaterThan(120)
  await check()
  await expect(page.getByText('Права не обновлены')).toBeHidden()
})

test('on a small phone a list is in sight at once, and its next step however far people have read', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/users')
  // A ratio of 1 asks for the whole row, not just an edge of it.
  await expect(page.getByRole('row', { name: 'Павел Жуков' })).toBeInViewport({ ratio: 1 })

  await page.goto('/admin/roles')
  await page.getByText('settings_update').first().scrollIntoViewIfNeeded()
  // A trial click performs the checks of a real one, scrolling included, without pressing. The
  // next line then shows that no scrolling away was needed: the button could be reached from where
  // the list was being read.
  await page.getByRole('button', { name: 'Создать админа' }).click({ trial: true })
  await expect(page.getByText('settings_update').first()).toBeInViewport()
})

test('a notice leaves the rows of a list where the next press is meant for them', async ({
  page,
  service,
}) => {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/blocks')
  const next = page.getByRole('button', { name: 'Удалить блок «АЗС «Маяк»»' })
  await expect(next).toBeVisible()
  const before = await next.boundingBox()
  await page
    .getByRole('button', { name: /^Скрыть блок/ })
    .first()
    .click()
  await expect(page.getByText('Карточка скрыта')).toBeInViewport()
  // The class shows that the layout has already reacted to the notice; only then does comparing
  // positions mean anything.
  await expect(page.locator('html')).toHaveClass(/has-notices/)
  expect(await next.boundingBox()).toEqual(before)
})

test('whoever may do only one thing starts there, and goes on by the menu', async ({ page, service }) => {
  // Changed before signing in, so the session starts with this single right. Asking for the
  // dashboard then leads to the finance screen.
  await service.change('admins', '3', { permissions: { database_management: true } })
  await signInAdmin(page, service, 'kirill')
  await page.goto('/admin/dashboard')
  await expect(page).toHaveURL('/admin/finance')
  await expect(page.getByRole('heading', { name: 'Расчёты', exact: true })).toBeVisible()
  await expect(page.getByRole('link', { name: 'Панель управления' }), 'it would lead nowhere').toBeHidden()
  await page.getByRole('link', { name: 'AI-помощник' }).click()
  await expect(page.getByRole('heading', { name: 'AI-помощник администратора' })).toBeVisible()
})

test('a driver’s sign-in that ends in the same browser ends nothing in the administration', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401/)
  await service.reset('demo')
  await signIn(page, 'igor')
  await signInAdmin(page, service)
  // Holds back the reply for the blocks until letPass is called, so the driver's session ends
  // while the administration is still waiting for its data.
  const letPass = await service.fault({ path: '/api/v1/dashboard-blocks', hold: true })
  await page.goto(BLOCKS)
  const driver = () => page.evaluate(() => localStorage.getItem('token'))
  // Without a token at the start, the wait for null further down would succeed at once and prove
  // nothing.
  expect(await driver()).toBeTruthy()
  await service.tokens('end', 'igor')
  await expect.poll(driver).toBeNull()
  await letPass()
  await expect(page.getByText('АЗС «Маяк»')).toBeVisible()
  await expect(page).toHaveURL(BLOCKS)
})

test('drivers load nothing of the administration', async ({ page, service, signIn }) => {
  await service.reset('demo')
  const loaded = new Set<string>()
  page.on('request', request => {
    // Keeps the part of the address from /assets/ on, which is also the path of the file within
    // the built application.
    const file = /\/assets\/.*\.(js|css)$/.exec(request.url())?.[0]
    if (file) loaded.add(file)
  })
  /** Those with texts or styles as every screen of the administration has them. */
  async function findForeign() {
    const foreign: string[] = []
    for (const file of loaded) {
      const text = await readFile(join(clients.application, file), 'utf8')
      // Looks for a quoted name such as "adminUsers" directly followed by a comma and a brace, or
      // for a style class beginning with .panel-.
      if (/[`'"]admin[A-Z]\w+[`'"],\{|\.panel-/.test(text)) foreign.push(file)
    }
    return foreign
  }

  await signIn(page, 'igor')
  await page.goto('/dashboard')
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  // The other screens needn't be shown for that.
  const screens = await page.evaluate(async () => {
    // Screens that load on demand are functions in the route table, and calling one fetches its
    // files without showing it. Routes for administrators and their sign-in are left out, as are
    // components already present as objects.
    const loads = __appRouter
      .getRoutes()
      .filter(({ path, meta }) => !meta.requiresAdmin && path !== '/admin/login')
      .map(({ components }) => components?.default)
      .filter(screen => typeof screen === 'function') as (() => Promise<unknown>)[]
    await Promise.all(loads.map(load => load()))
    return loads.length
  })
  // Guards the empty result below: had the filters found no screens, nothing foreign could have
  // turned up either.
  expect(screens).toBeGreaterThan(20)
  expect(await findForeign()).toEqual([])

  await signInAdmin(page, service)
  await page.goto('/admin/blocks')
  await expect(page.getByText('АЗС «Маяк»')).toBeVisible()
  // The same search must succeed here, or a pattern that no longer matches would let the check for
  // drivers pass unnoticed.
  expect((await findForeign()).length, 'what administrators load').toBeGreaterThan(1)
})
