import type { Page } from '@playwright/test'
import { fillSignIn } from './fillSignIn'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'

const share = { text: ' Стою на 42-м км,\r\nнужен трос.\r\nСправа за мостом,\r\nу синего указателя ' }
const phone = {
  App: { getState: { isActive: true }, getLaunchUrl: {} },
  ShareTarget: { consume: { share } },
  SecureStorage: { set: { success: true }, remove: { success: true }, get: { success: true, value: null } },
  PushTokenBridge: { deactivateInstallation: { deactivated: true, authCredentialDeleted: true } },
}
const picker = (page: Page) => page.getByRole('dialog', { name: 'Поделиться в Kivrel' })

test.beforeEach(async ({ context, service, allowErrors }) => {
  // What a screen still asks for when the test ends gets no answer any more.
  allowErrors(/socket.io|ERR_FAILED|ERR_NETWORK/)
  await pretendToBeAPhone(context, service, phone)
})
test.afterEach(({ context }) => context.unrouteAll({ behavior: 'ignoreErrors' }))

test('a text shared from another app goes to the chat that is chosen for it', async ({ page, signIn }) => {
  await signIn(page, 'anna')
  await page.goto('/friends')
  await expect(picker(page)).toContainText('Стою на 42-м км,\nнужен трос')

  // The list follows the word that is being composed.
  const search = picker(page).getByRole('searchbox', { name: 'Поиск чата для пересылки' })
  await search.focus()
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: 'иго', selectionStart: 3, selectionEnd: 3 })
  await expect(picker(page).getByText('Ольга Литвин')).toBeHidden()

  await picker(page).getByRole('button', { name: 'Игорь Мельников' }).click()
  await expect(page).toHaveURL(/\/direct-chat\/[\da-f-]{36}$/)
  await expect(picker(page)).toBeHidden()

  const chat = page.url()
  await page.evaluate(() => tellNative('ShareTarget.shareReceived'))
  await expect(picker(page).getByRole('button', { name: 'Игорь Мельников' })).not.toContainText('Создать')
  await page.evaluate(() => tellNative('App.backButton'))
  await expect(picker(page)).toBeHidden()
  expect(page.url()).toBe(chat)
})

test('on a small phone the chats that have come can be chosen', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/500/)
  await page.setViewportSize({ width: 320, height: 568 })
  await service.fault({ path: '/api/v1/chats/forward-targets', times: 0, status: 500 })
  await signIn(page, 'anna')
  await page.goto('/friends')
  await expect(picker(page).getByRole('alert')).toContainText('Часть чатов не загрузилась')
  await picker(page).getByRole('button', { name: 'Игорь Мельников' }).click()
  await expect(page).toHaveURL(/\/direct-chat\//)
})

test('whoever is signed out is asked to sign in first', async ({ page }) => {
  await page.goto('/login')
  await expect(page.getByText('Войдите, чтобы отправить присланное в чат Kivrel.')).toBeVisible()
  await fillSignIn(page, 'anna')
  await page.getByRole('button', { name: 'Войти' }).click()
  await expect(picker(page)).toContainText('нужен трос')
})
