import { devices, type Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { connected } from './connected'
import { pretendToBeAPhone, type NativeCall } from './nativeShell'

const hint = (page: Page) => page.getByText('Нажмите ещё раз для выхода')
const follow = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Мобильная навигация' }).getByRole('link', { name }).click()

test.describe('in the browser of a phone', () => {
  test.use({ userAgent: devices['Pixel 7'].userAgent })
  const back = (page: Page) => page.evaluate(() => history.back())

  test('back closes what lies on top, walks back, then leaves for where one came from', async ({
    page,
    signIn,
    service,
    allowErrors,
  }) => {
    allowErrors(/favicon/)
    await signIn(page, 'anna')
    await page.goto('/icons/icon-192x192.png')
    const outside = page.url()
    await page.goto('/dashboard')
    await connected(service, 'anna')
    await follow(page, 'Карта')
    await expect(page).toHaveURL('/map')
    await follow(page, 'Профиль')
    await expect(page).toHaveURL('/profile')

    await service.emit('anna', 'new_response', { helper: { full_name: 'Игорь' }, request_id: '7' })
    const dialog = page.getByRole('dialog')
    await expect(dialog).toBeVisible()
    await back(page)
    await expect(dialog).toBeHidden()
    await expect(page).toHaveURL('/profile')

    for (const path of ['/map', '/dashboard']) {
      await back(page)
      await expect(page).toHaveURL(path)
    }
    await back(page)
    await expect(hint(page)).toBeVisible()
    await expect(page).toHaveURL('/dashboard')
    await back(page)
    await expect(page).toHaveURL(outside)
  })

  test('from a screen that a link has opened, back leads to the one above it', async ({ page, signIn }) => {
    await signIn(page, 'anna')
    await page.goto('/chat/42')
    await expect(page.getByRole('heading')).toBeVisible()
    await page.waitForFunction(() => history.state.fake)
    await back(page)
    await expect(page).toHaveURL('/my-chats')
    await page.reload()
    await page.waitForFunction(() => history.state.fake)
    await back(page)
    await expect(page).toHaveURL('/dashboard')
  })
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
  await press()
  await expect(hint(page)).toBeVisible()
  await press()
  const left = () =>
    page.evaluate(() => nativeCalls.filter(([name]: NativeCall) => name === 'App.exitApp').length)
  await expect.poll(left).toBe(1)
})
