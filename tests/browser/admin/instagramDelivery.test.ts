/*
 * Covers the last step of an article that can be published at once: what the panel says and allows
 * when a reply is lost or a request fails. The first test loses the reply to a post that was
 * carried out, and expects the panel to block another until the service reports the outcome. The
 * second fails the request that comes before the post, so nothing goes out and trying again stays
 * possible. Both end by counting the posts received.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const root = '/api/v1/admin/integrations/instagram/articles/5'
const path = `${root}/publish`

async function openPanel(page: Page) {
  const article = page.getByRole('listitem').filter({ hasText: 'Помощники видят расстояние до заявки' })
  await article.getByRole('button', { name: 'Предпросмотр Instagram' }).click()
  // The dialog is taken without a name, so no other may be open at the same time.
  return page.getByRole('dialog')
}

test('a post whose reply never came is not sent again until the service knows what has become of it', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  await service.reset('demo')
  // Until the outcome is changed further down, the service itself can't say what has become of the
  // post.
  await service.change('channels', 'instagram', { connected: true, outcome: 'uncertain' })
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  let panel = await openPanel(page)
  const publish = panel.getByRole('button', { name: 'Опубликовать в Instagram' })
  // Without the agreement the press sends nothing and moves the focus to the checkbox.
  await publish.press('Enter')
  const agreement = panel.getByRole('checkbox', { name: 'Опубликовать проверенную версию' })
  await expect(agreement, 'what is missing is shown').toBeFocused()
  await agreement.press('Space')
  // The request is carried out and only its reply is lost, the case in which sending again could
  // publish twice.
  await service.fault({ path, run: true, cut: true })
  await publish.click()
  await expect(panel).toContainText('Повторная отправка заблокирована')
  await expect(publish).toBeHidden()

  // The block has to outlast the page, so it is looked for again after a reload.
  await page.reload()
  panel = await openPanel(page)
  await expect(panel).toContainText('Повторная отправка заблокирована')
  await service.change('channels', 'instagram', { outcome: 'sent' })
  await panel.getByRole('button', { name: 'Проверить состояние' }).click()
  await expect(panel).toContainText('Instagram принял публикацию')
  await panel.getByRole('button', { name: 'Проверить публикацию в Instagram' }).click()
  await expect(panel.getByRole('link', { name: 'Открыть публикацию' })).toHaveAttribute('href', /\/p\/\w+\/$/)
  // One post in all, counting the lost reply, the reload and both checks.
  expect(await service.countReceived({ method: 'POST', path })).toBe(1)
})

test('a press that could send nothing says so, and holds nothing back', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|403/)
  await service.reset('demo')
  await service.change('channels', 'instagram', { connected: true })
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  const panel = await openPanel(page)
  const publish = panel.getByRole('button', { name: 'Опубликовать в Instagram' })
  const agreement = panel.getByRole('checkbox', { name: 'Опубликовать проверенную версию' })
  await agreement.check()
  // This request precedes the post. Failing here means that nothing was sent, and the panel can
  // say so with certainty.
  await service.fault({ path: `${root}/publication`, cut: true })
  await publish.click()
  await expect(panel.getByRole('alert')).toContainText('ничего не отправлено')
  await expect(panel.getByRole('button', { name: 'Проверить состояние' })).toBeFocused()
  await page.keyboard.press('Enter')
  // After the failed attempt the agreement is given anew before publishing.
  await agreement.check()
  await service.fault({ path: `${root}/publication`, status: 403 })
  await publish.click()
  await expect(page.getByText('Недостаточно прав')).toBeVisible()
  await expect(panel).toBeHidden()
  // Neither the cut nor the refused attempt got as far as posting.
  expect(await service.countReceived({ method: 'POST', path })).toBe(0)
})
