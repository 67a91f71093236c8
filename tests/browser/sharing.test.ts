import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { pretendToBeAPhone } from './nativeShell'

const shared = { text: 'Стою на 42-м км,\r\nнужен трос' }
const phone = { ShareTarget: { consume: { share: shared } } }
const picker = (page: Page) => page.getByRole('dialog', { name: 'Поделиться в Kivrel' })

test('a text shared from another app leads to the chat that is chosen for it', async ({
  page,
  context,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/socket.io|ERR_FAILED/)
  await pretendToBeAPhone(context, service, phone)
  await signIn(page, 'anna')
  await page.goto('/')
  await expect(picker(page)).toContainText('нужен трос')
  await page.screenshot({ path: '/tmp/ime/a.png' })
  await picker(page).getByRole('button', { name: 'Игорь' }).click()
  await expect(page).toHaveURL(/direct-chat/)
  await page.screenshot({ path: '/tmp/ime/b.png' })
})
