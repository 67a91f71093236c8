import type { Page } from '@playwright/test'
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'
import { accompanied, connected } from './connected'
import { pretendToBeAPhone, type NativeCall } from './nativeShell'
import { findHelper } from './requestSteps'

const hint = (page: Page) => page.getByText('Нажмите ещё раз для выхода')
const follow = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Мобильная навигация' }).getByRole('link', { name }).click()

const OUTSIDE = '/icons/icon-192x192.png'

// Asked before it happens: the way back may lead out of the page.
const back = (page: Page) => page.evaluate(() => void setTimeout(() => history.back()))

test('back closes what lies on top, walks back, then leaves for where one came from', async ({
  page,
  signIn,
  service,
  allowErrors,
}) => {
  allowErrors(/favicon|ERR_FAILED/)
  await page.route('**/haptics-*.js', route => route.abort()) // nothing to reload the page for
  await signIn(page, 'anna')
  await page.goto(OUTSIDE)
  await page.goto('/dashboard')
  await connected(service, 'anna')
  await follow(page, 'Карта')
  await expect(page).toHaveURL('/map')
  await follow(page, 'Чаты')
  await expect(page).toHaveURL('/my-chats')
  const entries = await page.evaluate(() => history.length)

  await service.emit('anna', 'new_response', { helper: { full_name: 'Игорь' }, request_id: '7' })
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Позже' }).click({ trial: true })
  await back(page)
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL('/my-chats')

  for (const path of ['/map', '/dashboard']) {
    await back(page)
    await expect(page).toHaveURL(path)
  }
  await back(page)
  await expect(hint(page)).toBeVisible()
  await expect(page).toHaveURL('/dashboard')
  // The button of real browsers passes over every entry that no touch has made, and over its neighbours.
  expect(await page.evaluate(() => history.length)).toBe(entries)
  await back(page)
  await expect(page).toHaveURL(OUTSIDE)
})

test('from a screen that a link has opened, back leads to the one above it', async ({
  page,
  signIn,
  allowErrors,
}) => {
  allowErrors(/404/)
  await signIn(page, 'anna')
  await page.goto('/responses/42')
  await accompanied(page)
  await back(page)
  await expect(page).toHaveURL('/my-responses')
  await page.reload()
  await accompanied(page)
  await back(page)
  await expect(page).toHaveURL('/dashboard')
})

test('back leads from a person to what was open, and from there to its list', async ({
  page,
  signIn,
  service,
}) => {
  await findHelper(service)
  await signIn(page, 'anna')
  await page.goto('/leaderboard')
  await accompanied(page)
  await page.evaluate("__appRouter.push('/my-requests')")
  for (const goBack of [() => back(page), () => page.getByRole('button', { name: 'Назад' }).click()]) {
    await page.getByRole('main').getByRole('link', { name: 'Аккумулятор' }).click()
    await expect(page).toHaveURL(/request=/)
    await page.getByRole('main').getByRole('link', { name: 'Игорь Мельников' }).click()
    await expect(page).toHaveURL(/user/)
    await goBack()
    await expect(page).toHaveURL(/request=/)
    await goBack()
    await expect(page).toHaveURL('/my-requests')
  }
  await back(page)
  await expect(page).toHaveURL('/leaderboard')
})

test('back leads past a form that somebody has given up', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await accompanied(page)
  await follow(page, 'Карта')
  await follow(page, 'Помощь')
  await page.getByRole('link', { name: 'Отмена' }).click()
  await expect(page).toHaveURL('/map')
  await back(page)
  await expect(page).toHaveURL('/dashboard')
})

test('whoever comes back into an earlier visit can leave that one, too', async ({
  page,
  signIn,
  allowErrors,
}) => {
  allowErrors(/favicon/)
  const visit = async (before: string, path: string) => {
    await page.goto(before)
    await page.goto(path)
    await accompanied(page)
  }
  const leaveFor = async (before: string) => {
    await back(page)
    await expect(hint(page)).toBeVisible()
    await back(page)
    await expect(page).toHaveURL(before)
  }
  await signIn(page, 'anna')
  await visit(OUTSIDE, '/dashboard')
  await visit(`${OUTSIDE}?2`, '/map')
  await leaveFor(`${OUTSIDE}?2`)
  await back(page)
  await accompanied(page)
  await leaveFor(OUTSIDE)
})

test('whoever finds nowhere to leave to goes on as before', async ({
  page,
  context,
  signIn,
  allowErrors,
}) => {
  allowErrors(/favicon/)
  await signIn(page, 'anna')
  await page.goto(OUTSIDE)
  const opened = context.waitForEvent('page')
  await page.evaluate(() => void open('/dashboard', '_blank', 'noopener'))
  const tab = await opened
  await accompanied(tab)
  for (let round = 0; round < 2; round++) {
    await follow(tab, 'Карта')
    await expect(tab).toHaveURL('/map')
    await back(tab)
    // The address alone is there for a moment before the screen comes back.
    await expect(tab.getByRole('heading', { name: 'Добро пожаловать!' })).toBeVisible()
    await back(tab)
    await expect(hint(tab)).toBeVisible()
    await back(tab)
    await expect(hint(tab)).toBeHidden()
  }
})

test('guests come back to the form that they were filling in, and nobody to an entrance that is behind them', async ({
  page,
}) => {
  await page.goto('/register')
  await accompanied(page)
  await page.getByRole('link', { name: 'У меня уже есть аккаунт' }).click()
  await expect(page).toHaveURL('/login')
  await back(page)
  await expect(page).toHaveURL('/register')
  await page.getByRole('link', { name: 'У меня уже есть аккаунт' }).click()
  await fillSignIn(page, 'anna')
  await page.getByRole('button', { name: 'Войти' }).click()
  await expect(page).toHaveURL('/dashboard')
  await back(page)
  await expect(hint(page)).toBeVisible()
  await expect(page).toHaveURL('/dashboard')
})

test('a link within the page is no way back', async ({ page }) => {
  await page.goto('/nowhere')
  await accompanied(page)
  await page.getByRole('heading').evaluate(heading => {
    heading.insertAdjacentHTML('afterend', `<a href="#${heading.id}">Наверх</a>`)
  })
  await page.getByRole('link', { name: 'Наверх' }).click()
  await expect(page).toHaveURL('/nowhere#not-found-heading')
  await expect(hint(page)).toBeHidden()
  await back(page)
  await expect(page).toHaveURL('/nowhere')
  await back(page)
  await expect(page, 'visitors have no dashboard').toHaveURL('/')
})

test('after signing out back does not ask to sign in for every screen before', async ({
  page,
  signIn,
  allowErrors,
}) => {
  allowErrors(/401/)
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await accompanied(page)
  for (const name of ['Карта', 'Чаты', 'Профиль']) await follow(page, name)
  await page.evaluate("__appStores._s.get('auth').logout()")
  await page.evaluate("__appRouter.replace('/login')")
  await back(page)
  await expect(hint(page)).toBeVisible()
  await expect(page).toHaveURL('/login')
})

test('the back button of the phone’s application leaves it after a second press', async ({
  context,
  page,
  signIn,
  service,
}) => {
  await pretendToBeAPhone(context, service, {
    App: { getState: { isActive: true }, getLaunchUrl: { url: 'kivrel://friends' }, exitApp: {} },
  })
  await signIn(page, 'anna')
  await page.goto('/dashboard')
  await expect(page, 'the link that has started the application').toHaveURL('/friends')
  const press = () => page.evaluate(() => tellNative('App.backButton'))
  await press()
  await expect(page).toHaveURL('/dashboard')
  await page.reload()
  await accompanied(page)
  await press()
  await expect(hint(page)).toBeVisible()
  await press()
  const left = () =>
    page.evaluate(() => nativeCalls.filter(([name]: NativeCall) => name === 'App.exitApp').length)
  await expect.poll(left).toBe(1)
})
