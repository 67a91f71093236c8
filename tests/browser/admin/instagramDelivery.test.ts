import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const path = '/api/v1/admin/integrations/instagram/articles/5/publish'

async function openPanel(page: Page) {
  const article = page.getByRole('listitem').filter({ hasText: 'Помощники видят расстояние до заявки' })
  await article.getByRole('button', { name: 'Предпросмотр Instagram' }).click()
  return page.getByRole('dialog')
}

test('a post whose reply never came is not sent again until the service knows what has become of it', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  await service.reset('demo')
  await service.change('channels', 'instagram', { connected: true, outcome: 'uncertain' })
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  let panel = await openPanel(page)
  const publish = panel.getByRole('button', { name: 'Опубликовать в Instagram' })
  await publish.press('Enter')
  const agreement = panel.getByRole('checkbox', { name: 'Опубликовать проверенную версию' })
  await expect(agreement, 'what is missing is shown').toBeFocused()
  await agreement.press('Space')
  await service.fault({ path, run: true, cut: true })
  await publish.click()
  await expect(panel).toContainText('Повторная отправка заблокирована')
  await expect(publish).toBeHidden()

  await page.reload()
  panel = await openPanel(page)
  await expect(panel).toContainText('Повторная отправка заблокирована')
  await service.change('channels', 'instagram', { outcome: 'sent' })
  await panel.getByRole('button', { name: 'Проверить состояние' }).click()
  await expect(panel).toContainText('Instagram принял публикацию')
  await panel.getByRole('button', { name: 'Проверить публикацию в Instagram' }).click()
  await expect(panel.getByRole('link', { name: 'Открыть публикацию' })).toHaveAttribute('href', /\/p\/\w+\/$/)
  expect(await service.countReceived({ method: 'POST', path })).toBe(1)
})
