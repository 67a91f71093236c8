import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

const film = readFileSync('local-service/admin/articles/files/jump-start.webm')

const row = (page: Page, title: string) => page.getByRole('listitem').filter({ hasText: title })
const editor = (page: Page) => page.getByRole('dialog', { name: /статьи|Новая статья/ })
const press = (page: Page, name: string) => editor(page).getByRole('button', { name, exact: true }).click()

async function open(page: Page, service: TestService) {
  await service.reset('demo')
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  await expect(row(page, 'Мост откроют в пятницу')).toBeVisible()
}

async function upload(page: Page, file: string | { name: string; mimeType: string; buffer: Buffer }) {
  const chooser = page.waitForEvent('filechooser')
  await editor(page).getByRole('button', { name: 'Загрузить' }).last().click()
  await (await chooser).setFiles(file)
}

test('neither a press beside it, a reload, a lost line nor an ended sign-in costs what is written', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_(CONNECTION_RESET|EMPTY_RESPONSE|INVALID_HTTP_RESPONSE)|status of 401/)
  await open(page, service)
  await page.getByRole('button', { name: 'Новая статья' }).click()
  await page.keyboard.press('Escape')
  await expect(editor(page), 'nothing is written yet').toBeHidden()

  await page.getByRole('button', { name: 'Новая статья' }).click()
  const title = editor(page).getByLabel('Заголовок')
  await title.fill('<b>Гололёд</b> на мосту')
  await page.keyboard.press('Escape')
  await page.mouse.click(2, 2)
  await expect(editor(page)).toBeVisible()

  await service.fault({ method: 'POST', path: '/api/v1/upload/article-video', cut: true })
  await upload(page, { name: 'most.webm', mimeType: 'video/webm', buffer: film })
  await expect(editor(page).getByRole('alert')).toContainText('Не удалось загрузить видео')
  await press(page, 'Повторить')
  await expect(editor(page).locator('video')).toHaveCount(1)

  await page.reload()
  await expect(title).toHaveValue('<b>Гололёд</b> на мосту')
  await expect(editor(page).locator('video')).toHaveCount(1)
  await press(page, 'Создать черновик')
  await expect(editor(page).getByLabel('Полный текст')).toBeFocused()
  await page.keyboard.type('Скользко. Езжайте в объезд.')

  await service.fault({ method: 'POST', path: '/api/v1/articles', status: 401 })
  await press(page, 'Создать черновик')
  await page.getByLabel('Имя пользователя или email').fill('admin')
  await page.getByLabel('Пароль', { exact: true }).fill('Kivrel-admin-2026')
  await page.getByRole('button', { name: 'Войти в панель' }).click()
  await expect(editor(page).getByLabel('Полный текст')).toHaveValue('Скользко. Езжайте в объезд.')

  await service.fault({ method: 'POST', path: '/api/v1/articles', run: true, cut: true })
  await press(page, 'Создать черновик')
  await expect(editor(page).getByRole('alert')).toContainText('Сохраните ещё раз: второй статьи не появится')
  await title.fill('<b>Гололёд</b> на мосту до утра')
  await page.keyboard.press('Enter')
  await expect(editor(page).getByLabel('Краткое описание'), 'half an article is not saved').toBeFocused()
  await press(page, 'Создать черновик')
  await expect(editor(page)).toBeHidden()
  await expect(row(page, 'Скользко')).toHaveCount(1)
  await expect(row(page, 'Скользко')).toContainText('<b>Гололёд</b> на мосту до утра')
  await page.reload()
  await expect(row(page, 'Скользко')).toHaveCount(1)
  await expect(editor(page)).toBeHidden()
})

test('a link to a page with a film is noticed before readers wait for the film', async ({
  page,
  service,
}) => {
  await open(page, service)
  await page.getByRole('button', { name: 'Новая статья' }).click()
  await editor(page).getByLabel('Заголовок').fill('Как прикурить')
  await editor(page).getByLabel('Полный текст').fill('Смотрите видео.')
  const address = editor(page).getByLabel('Ссылка на видео')
  await address.fill(`${service.origin}/legal`)
  await press(page, 'Создать и опубликовать')
  await expect(address, 'nobody publishes it unseen').toBeFocused()
  await press(page, 'Добавить видео')
  const warning = editor(page).getByText('Видео 1 не открывается')
  await expect(warning).toBeVisible()

  await press(page, 'Удалить видео 1')
  await upload(page, { name: 'start.webm', mimeType: 'video/webm', buffer: film })
  await expect(editor(page).locator('video')).toHaveJSProperty('readyState', 4)
  await expect(warning).toBeHidden()
})

test('covers on other servers come by way of the service, also after they have been changed', async ({
  page,
  service,
}) => {
  await open(page, service)
  const bridge = row(page, 'Мост откроют в пятницу')
  await bridge.getByRole('button', { name: /Редактировать/ }).click()
  await press(page, 'Удалить фотографию 1')
  await expect(editor(page).getByRole('heading', { name: /Фотографии/ })).toBeFocused()
  const address = editor(page).getByLabel('Ссылка на фотографию')
  await address.fill('news.invalid/most.jpg')
  await page.keyboard.press('Enter')
  await expect(editor(page).getByText('Укажите ссылку HTTP(S) или путь /uploads/…')).toBeVisible()
  await address.fill('https://news.invalid/most.jpg')
  await press(page, 'Сохранить')
  await expect(editor(page)).toBeHidden()
  await expect(bridge.getByRole('img')).toHaveAttribute('src', /^blob:/)
  expect(await service.countReceived({ path: '/api/v1/articles/*/source-image' })).toBe(1)
})

test('what is written while it is saved stays, and replaces the words of others only knowingly', async ({
  page,
  service,
}) => {
  await open(page, service)
  const bridge = row(page, 'Мост откроют в пятницу')
  const text = editor(page).getByLabel('Полный текст')
  await bridge.getByRole('button', { name: /Редактировать/ }).click()
  await text.fill('Мост откроют в субботу.')
  const letGo = await service.fault({ method: 'PUT', path: '/api/v1/articles/*', hold: true })
  await press(page, 'Сохранить')
  await text.fill('Мост откроют в субботу. Наверное.')
  await letGo()
  await expect(page.getByText('Статья сохранена')).toBeVisible()
  await expect(text).toHaveValue('Мост откроют в субботу. Наверное.')

  await service.change('articles', '2', { content: 'Мост уже открыт.' })
  await press(page, 'Сохранить')
  await expect(editor(page).getByRole('alert')).toContainText('статью изменили')
  const saved = async () => (await service.state()).articles.find(({ id }) => id === 2)!.content
  expect(await saved()).toBe('Мост уже открыт.')
  await press(page, 'Сохранить')
  await expect(editor(page)).toBeHidden()
  expect(await saved()).toBe('Мост откроют в субботу. Наверное.')
})
