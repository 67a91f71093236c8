/*
 * Takes articles through the dialog for Instagram: choose material, prepare a preview, approve it,
 * publish. Each step depends on the one before, and the tests disturb the chain by cutting
 * replies, changing the format or altering the article in between. Requests are counted at the
 * service, because the page alone can't show whether something was sent twice.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import type { TestService } from '../service'
import { signInAdmin } from '../signInAdmin'

/**
 * The star stands for the article's number, so faults and counts apply whichever article is open.
 */
const path = '/api/v1/admin/integrations/instagram/articles/*'

/** The dialog of an article, opened from its row. */
async function open(page: Page, service: TestService, title: string) {
  await service.reset('demo')
  await service.change('channels', 'instagram', { connected: true })
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  const row = page.getByRole('listitem').filter({ hasText: title })
  const opener = row.getByRole('button', { name: 'Предпросмотр Instagram' })
  await opener.click()
  // Both are locators, looked up afresh at each use, so they still work after a reload.
  return { opener, dialog: page.getByRole('dialog', { name: 'Публикация в Instagram' }) }
}

test('an article is approved once, whatever becomes of the reply, and then published', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_/)
  const { dialog, opener } = await open(page, service, 'Мост откроют в пятницу')
  const prepare = dialog.getByRole('button', { name: 'Подготовить предпросмотр' })
  // Pressed with nothing chosen yet: instead of preparing, the dialog moves the focus to the first
  // thing it needs.
  await prepare.press('Enter')
  await expect(dialog.getByLabel('Фото 1'), 'what is missing is shown').toBeFocused()
  await dialog.getByLabel('Фото 1').check()
  await dialog.getByLabel('Подпись').fill('Мост снова открыт 🙂')
  await page.reload()
  await opener.click()
  await expect(dialog.getByLabel('Подпись')).toHaveValue('Мост снова открыт 🙂')
  // The caption came back after the reload. The photo is ticked again in any case, which does
  // nothing if it already is.
  await dialog.getByLabel('Фото 1').check()
  // The emoji counts as one character: 17 for the words with their spaces, one more space and the
  // emoji make 19, where the string's length in JavaScript would be 20.
  await expect(dialog.getByText('19 / 2200')).toBeVisible()
  await dialog.getByLabel('Использовался ли ИИ').selectOption('Материалы созданы без ИИ')
  await prepare.click()

  await expect(dialog.getByText('Мост снова открыт 🙂')).toBeVisible()
  const approve = dialog.getByRole('button', { name: 'Сохранить одобрение' })
  await expect(approve).toBeDisabled()
  await dialog.getByLabel('Я проверил текст').check()
  // The approval is carried out and its reply lost. The preview is cut as well, up to nine times,
  // so the page can't find out by itself what happened until letThrough is called.
  await service.fault({ method: 'POST', path: `${path}/approve`, run: true, cut: true })
  const letThrough = await service.fault({ method: 'GET', path: `${path}/preview`, cut: true, times: 9 })
  await approve.click()
  await expect(dialog.getByRole('alert')).toContainText('Ответ на одобрение не получен')
  // A second approval can't be sent while the outcome of the first is unknown.
  await expect(approve).toBeDisabled()
  await letThrough()
  // Escape must not close the dialog in this state: the next step presses a button inside it
  // without opening it again.
  await page.keyboard.press('Escape')
  await dialog.getByRole('button', { name: 'Проверить сохранённое одобрение' }).click()
  await expect(dialog.getByText('Одобрение этой версии сохранено')).toBeVisible()
  // The check after the lost reply asked for the saved approval and didn't approve a second time.
  expect(await service.countReceived({ method: 'POST', path: `${path}/approve` })).toBe(1)

  const reviewed = dialog.getByLabel('Опубликовать проверенную версию')
  await expect(reviewed, 'the next step').toBeFocused()
  await reviewed.check()
  await reviewed.press('Enter')
  await dialog.getByRole('button', { name: 'Опубликовать в Instagram' }).click()
  await expect(dialog.getByText('Instagram принял публикацию')).toBeVisible()
  // One preparation served the whole way, so what was published is the version that was reviewed.
  expect(await service.countReceived({ method: 'POST', path: `${path}/preview` })).toBe(1)

  await page.keyboard.press('Escape')
  await expect(dialog).toBeHidden()
  // Whoever works by keyboard goes on from the row they came from.
  await expect(opener).toBeFocused()
})

test('a film is looked at as a story, and then published as Reels', async ({ page, service }) => {
  const { dialog } = await open(page, service, 'Как прикурить машину')
  const prepare = dialog.getByRole('button', { name: 'Подготовить предпросмотр' })
  await dialog.getByLabel('Фото 2').check()
  await dialog.getByLabel('Формат публикации').selectOption('История')
  await dialog.getByLabel('Материал истории').selectOption('Видео')
  await dialog.getByLabel('Видео 1').check()
  await dialog.getByLabel('Использовался ли ИИ').selectOption('Материалы созданы без ИИ')
  await prepare.click()
  await expect(dialog.getByText('@kivrel · История')).toBeVisible()

  await dialog.getByRole('button', { name: 'Изменить выбор и подпись' }).click()
  await dialog.getByLabel('Формат публикации').selectOption('Видео Reels')
  // Changing the format drops the chosen film, so it has to be chosen again for Reels.
  await expect(dialog.getByLabel('Видео 1')).not.toBeChecked()
  await dialog.getByLabel('Видео 1').check()
  await prepare.click()
  await dialog.getByLabel('Я проверил текст').check()
  await dialog.getByRole('button', { name: 'Сохранить одобрение' }).click()
  await dialog.getByLabel('Опубликовать проверенную версию').check()
  await dialog.getByRole('button', { name: 'Опубликовать в Instagram' }).click()
  await dialog.getByRole('button', { name: 'Проверить публикацию в Instagram' }).click()
  // The address shows that the article went out as Reels, although a story had been prepared
  // first.
  await expect(dialog.getByRole('link', { name: 'Открыть публикацию' })).toHaveAttribute('href', /\/reel\//)
})

test('an article that somebody else has changed meanwhile is prepared as it is now', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/409/)
  const { dialog } = await open(page, service, 'Как прикурить машину')
  const prepare = dialog.getByRole('button', { name: 'Подготовить предпросмотр' })
  await dialog.getByLabel('Фото 1').check()
  await dialog.getByLabel('Использовался ли ИИ').selectOption('Материалы созданы без ИИ')
  await prepare.click()
  await dialog.getByLabel('Я проверил текст').check()
  // Takes the second picture, which then becomes the article's only one. «Фото 1» will thus mean a
  // different picture from the one that was ticked.
  const [, picture] = (await service.state()).articles.find(({ id }) => id === 1)!.image_urls
  await service.change('articles', '1', {
    preview_text: 'Минус — на кузов',
    image_url: picture,
    image_urls: [],
  })
  // The approval refers to the version prepared before the change, so the service answers 409.
  await dialog.getByRole('button', { name: 'Сохранить одобрение' }).click()

  await expect(dialog.getByRole('alert')).toContainText('Статья, материалы или одобрение изменились')
  // Nobody had edited the caption by hand, and it follows the new text of the article.
  await expect(dialog.getByLabel('Подпись')).toHaveValue('Минус — на кузов')
  await expect(dialog.getByLabel('Фото 2')).toBeHidden()
  // A tick carried over would now select a picture that nobody has chosen.
  await expect(dialog.getByLabel('Фото 1')).not.toBeChecked()
  await dialog.getByLabel('Фото 1').check()
  // The question about AI isn't answered again, and preparing still goes through.
  await prepare.click()
  await expect(dialog.getByText('@kivrel · Фото')).toBeVisible()
})
