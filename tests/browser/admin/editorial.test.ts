/*
 * Tests the editor that prepares and publishes articles, and the settings it shares a page with.
 * The first test starts it from two tabs while a reply is lost and counts the articles in the
 * service; the second checks that unsaved changes block publishing and that each section saves
 * only its own. `open` resets the data, so the counts begin from a known state.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const runs = '/api/v1/admin/project-editorial/runs'
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/settings')
}

test('pressed in two tabs at once, on a line that loses replies, the editor writes one article', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INVALID_HTTP_RESPONSE/)
  await open(page, service)
  const before = (await service.state()).articles.length
  const other = await context.newPage()
  await other.goto('/admin/settings')
  // Two tabs will send, but the fault hits a single request: that run is carried out and its reply
  // is lost.
  await service.fault({ path: runs, method: 'POST', run: true, cut: true })
  const starts = [page, other].map(tab => button(tab, 'Подготовить и опубликовать'))
  // Both buttons must be ready before either is pressed, or the clicks would not fall together.
  for (const start of starts) await expect(start).toBeEnabled()
  await Promise.all(starts.map(start => start.click()))
  for (const tab of [page, other]) await expect(button(tab, 'Проверить результат')).toBeEnabled()
  // However many requests were sent, their bodies must be identical, so that the service can treat
  // them as one run.
  const sent = await service.received({ method: 'POST', path: runs })
  expect(new Set(sent.map(({ rawBody }) => rawBody)).size).toBe(1)

  await page.reload()
  const news = page.getByText('Публикация подтверждена хотя бы в одном канале')
  // The result may appear by itself or need another check, so the button is pressed only while the
  // news is missing. The short timeouts let an attempt fail quickly when the button is gone, and
  // the block is then repeated.
  await expect(async () => {
    if (!(await news.isVisible())) await button(page, 'Проверить результат').click({ timeout: 500 })
    await expect(news).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(page.getByText('ВКонтакте: опубликовано')).toBeVisible()
  const { articles, editorialRuns } = await service.state()
  expect([articles.length, editorialRuns.length]).toEqual([before + 1, 1])

  // The width matters: in this layout the second button comes to lie under the resting pointer.
  await page.setViewportSize({ width: 640, height: 844 })
  await button(page, 'Подготовить следующий запуск').click()
  await expect(button(page, 'Подготовить и опубликовать')).toBeEnabled()
  // The second half of a double press meets the button that publishes: it has grown into the place of the other.
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  // A click of its own does count, and the service answers it with the limit on frequency.
  await button(page, 'Подготовить и опубликовать').click()
  await expect(page.getByText('Достигнут лимит частоты публикаций')).toBeVisible()
})

test('the settings and what stands among them are saved each on its own', async ({ page, service }) => {
  await open(page, service)
  const start = button(page, 'Подготовить и опубликовать')
  await page.getByRole('radio', { name: 'Регулярно' }).press('Enter')
  // A frequency chosen but not saved blocks publishing, yet the settings form beside it must not
  // count it as a change of its own.
  await expect(start).toBeDisabled()
  await expect(page.getByText('Снимок не изменён')).toBeVisible()
  await button(page, 'Сохранить частоту').press('Enter')
  await expect(page.getByText('Частота сохранена.')).toBeVisible()
  await expect(start).toBeEnabled()

  await page.getByLabel('Жалоб до сигнала', { exact: true }).fill('7')
  await expect(start).toBeDisabled()
  // It works the other way round too: an unsaved setting blocks both publishing and the choice of
  // frequency.
  await expect(page.getByRole('radio', { name: 'Умеренно' })).toBeDisabled()
  // Enter in the field must not start the editor; the count of 0 runs at the end covers this.
  await page.getByLabel('Жалоб до сигнала', { exact: true }).press('Enter')
  await page.getByLabel('Я проверил значения').check()
  await button(page, 'Применить изменения').click()
  // Only the changed limit is counted, not the frequency saved before it.
  await expect(page.getByRole('status').getByText('Сохранено полей: 1')).toBeVisible()
  await expect(start).toBeEnabled()
  expect((await service.state()).editorialCadence.mode).toBe('regular')
  expect(await service.countReceived({ method: 'POST', path: runs })).toBe(0)

  // With the role of admin the settings remain readable, including the saved 7, but the sections
  // on publications and frequency are gone.
  await service.change('admins', '1', { role: 'admin' })
  await page.reload()
  await expect(page.getByLabel('Жалоб до сигнала', { exact: true })).toHaveValue('7')
  await expect(page.getByRole('heading', { name: /^(Публикаци|Частота)/ })).toHaveCount(0)
})
