import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const row = (page: Page, title: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: title }) })
const press = (page: Page, title: string, name: string) =>
  row(page, title).getByRole('button', { name, exact: true }).click()
const confirm = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name }).click()

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
}
/** How often a channel has got an article. */
async function postsOf(service: TestService, channel: string, article: number) {
  const { posts = [] } = (await service.state()).channels.find(({ id }) => id === channel) ?? {}
  return posts.filter(id => id === article).length
}

test('each channel gets an article once, whatever it answers and however often somebody presses', async ({
  page,
  context,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  await open(page, service)
  await service.change('channels', 'vk', { outcome: 'retryable' })
  await service.change('channels', 'max', { outcome: 'uncertain' })
  await page.getByRole('button', { name: 'Новая статья' }).click()
  await page.getByLabel('Заголовок', { exact: false }).fill('Гололёд')
  await page.getByLabel('Полный текст статьи').fill('Не торопитесь.')
  await confirm(page, 'Создать и опубликовать')
  const refused = 'ВКонтакте: Не доставлено. Ожидает повторной отправки.'
  const unknown = 'Мессенджер MAX: Результат отправки неизвестен.'
  await expect(
    page.getByText(`часть каналов вернула ошибку: ${refused.slice(0, -1)}; ${unknown}`),
  ).toBeVisible()
  const article = row(page, 'Гололёд')
  await expect(article).toContainText('ОпубликованоTGГололёд')
  await expect(article).toContainText(refused)
  await expect(article).toContainText(unknown)

  const other = await context.newPage()
  await other.goto('/admin/articles')
  await service.fault({ path: '/api/v1/articles/9/publish', run: true, cut: true })
  await press(page, 'Гололёд', 'TG')
  await confirm(page, 'Отправить повторно')
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('Проверьте канал')
  expect(await postsOf(service, 'telegram', 9)).toBe(2)
  await press(other, 'Гололёд', 'TG')
  await expect(other.getByRole('checkbox', { name: 'Я проверил канал' })).not.toBeChecked()
  await confirm(other, 'Отмена')
  await confirm(page, 'Отправить повторно')
  await expect(page.getByText('Повторная публикация в Телеграм завершена')).toBeVisible()
  expect(await postsOf(service, 'telegram', 9)).toBe(2)

  await service.change('channels', 'vk', { outcome: 'pending' })
  await press(page, 'Черновик', 'Опубликовать')
  await confirm(page, 'Опубликовать')
  await expect(row(page, 'Черновик')).toContainText('ВКонтакте: Ожидает отправки')
  await press(page, 'Черновик', 'VK')
  await expect(page.getByRole('status').getByText(/^ВКонтакте: Ожидает отправки$/)).toBeVisible()
  await press(other, 'Черновик', 'Опубликовать')
  await confirm(other, 'Опубликовать')
  await expect(row(other, 'Черновик')).toContainText('ВКонтакте: Ожидает отправки')
  expect(await Promise.all(['telegram', 'vk'].map(name => postsOf(service, name, 6)))).toEqual([1, 1])
})

test('what somebody has found in a channel counts, and lets an article be deleted there', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_|400/)
  await open(page, service)
  const title = 'Как прикурить машину'
  await press(page, title, 'Удалить статью «Как прикурить машину и не сжечь электронику»')
  await confirm(page, 'Удалить статью')
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('alert')).toContainText('Удаление в соцсетях ещё не завершено')
  await dialog.getByRole('button', { name: 'Отмена' }).click()
  await expect(row(page, title)).toContainText('Телеграм: Есть публикация с неизвестным результатом.')

  await press(page, title, 'Сверить публикацию')
  const links = dialog.getByLabel('Ссылки на сообщения этой части')
  await links.fill('https://telegram.invalid/kivrel/419')
  await page.keyboard.press('Escape')
  await press(page, title, 'Сверить публикацию')
  await expect(links).toHaveValue('https://telegram.invalid/kivrel/419')
  await dialog.getByRole('checkbox').check()
  await confirm(page, 'Сохранить результат проверки')
  await expect(dialog.getByRole('alert')).toContainText('Проверьте подтверждение и ссылки')
  await links.fill('https://telegram.invalid/kivrel/419 https://telegram.invalid/kivrel/420')

  await service.fault({
    method: 'POST',
    path: '/api/v1/articles/1/publication-reviews',
    run: true,
    cut: true,
  })
  await confirm(page, 'Сохранить результат проверки')
  await expect(dialog.getByRole('alert')).toContainText('Повторите тот же запрос')
  await expect(links).toBeDisabled()
  await confirm(page, 'Сохранить результат проверки')
  await expect(page.getByText('Результат публикации сохранён по вашей проверке.')).toBeVisible()
  await expect(row(page, title)).toBeHidden()
})
