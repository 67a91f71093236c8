/*
 * Follows one article from an empty form to the screen of a reader. The administrator's page fills
 * in the texts, uploads two photos, is refused one film for its size and uploads another, then
 * publishes. A second signed-in page opens the result and checks that markup stayed text and that
 * pictures and film really load. The films are made on the spot from a short sample, so their size
 * can be chosen freely.
 */
import { copyFile, truncate } from 'node:fs/promises'
import type { Page, TestInfo } from '@playwright/test'
import { expect, test } from '../fixtures'
import { signInAdmin } from '../signInAdmin'

const MEGABYTE = 1024 * 1024
const title = 'Каток <b>у моста</b> & «лёд»'
/**
 * Holds markup, a javascript: address and an ordinary one; of these, the reader may get only the
 * last as a link.
 */
const text =
  '<img src="/x" onerror="alert(1)">\n[Карта](javascript:alert(1))\nЕдьте медленно: https://ice.invalid/map'

/** A real one, however large: behind its pictures comes nothing that a player would look at. */
async function film(megabytes: number, test: TestInfo) {
  const path = test.outputPath(`${megabytes}.webm`)
  await copyFile('local-service/admin/articles/files/jump-start.webm', path)
  // Truncating to a larger size fills the file up with zero bytes, while the film at its front can
  // still be decoded.
  await truncate(path, megabytes * MEGABYTE)
  return path
}

async function upload(
  page: Page,
  part: string,
  files: string | { name: string; mimeType: string; buffer: Buffer }[],
) {
  // The wait is set up before the click, since the event could otherwise be missed.
  const chooser = page.waitForEvent('filechooser')
  const fields = page
    .getByRole('dialog')
    .locator('section')
    .filter({ has: page.getByRole('heading', { name: part }) })
  await fields.getByRole('button', { name: 'Загрузить' }).click()
  await (await chooser).setFiles(files)
}

test('an article gets from its first word into the news, with two photos and a large film', async ({
  page,
  openAs,
  service,
}, testInfo) => {
  await signInAdmin(page, service)
  await page.goto('/admin/articles')
  // Called once before the editor opens and once after it is filled, so the two pictures differ.
  const photo = async (name: string) => ({ name, mimeType: 'image/png', buffer: await page.screenshot() })
  const photos = [await photo('first.png')]
  await page.getByRole('button', { name: 'Новая статья' }).click()
  const editor = page.getByRole('dialog', { name: 'Новая статья' })
  await editor.getByLabel('Заголовок').fill(title)
  await editor.getByLabel('Полный текст').fill(text)

  photos.push(await photo('second.png'))
  await upload(page, 'Фотографии', photos)
  await expect(editor.getByAltText('Фотография публикации 2')).toBeVisible()

  await upload(page, 'Видео', await film(100, testInfo))
  await expect(editor.getByText('Видео больше допустимых 50 МБ')).toBeVisible()
  // A count of 0 shows that the 100 MB film was refused in the browser, before an upload began.
  expect(await service.countReceived({ path: '/api/v1/upload/article-video' })).toBe(0)

  const line = await page.context().newCDPSession(page)
  // Throughput is in bytes per second: 49 MB at 20 MB/s take about two and a half seconds, enough
  // to catch the progress bar on its way. A value of -1 leaves downloads unlimited.
  const speed = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 20 * MEGABYTE }
  await line.send('Network.emulateNetworkConditions', speed)
  await upload(page, 'Видео', await film(49, testInfo))
  const progress = editor.getByRole('progressbar')
  // Accepts 1 to 99, so neither an untouched nor a finished bar passes for progress.
  await expect(progress).toHaveText(/^[1-9]\d? %$/)
  await expect(editor.getByRole('button', { name: 'Создать черновик' })).toBeDisabled()
  await expect(editor.getByRole('button', { name: 'Удалить видео 1' })).toBeVisible()
  await expect(progress).toBeHidden()

  await editor.getByRole('button', { name: 'Создать и опубликовать' }).click()
  await expect(editor).toBeHidden()
  await expect(page.getByRole('listitem').filter({ hasText: title })).toContainText('Опубликовано')

  const reader = await openAs('anna', '/dashboard')
  await reader.getByRole('button', { name: title }).click()
  const article = reader.getByRole('dialog', { name: title })
  await expect(article).toContainText('<img src="/x" onerror="alert(1)">')
  // Given a list, the assertion also demands that there be exactly this many links.
  await expect(article.getByRole('link')).toHaveText(['https://ice.invalid/map'])
  // The width is 0 until the browser has read the film's metadata, so 320 shows that the upload
  // arrived in a usable state.
  await expect(article.locator('video')).toHaveJSProperty('videoWidth', 320)
  for (const index of [1, 2]) {
    await article.getByRole('button', { name: `Открыть фотографию ${index}`, exact: true }).click()
    await expect(article.getByAltText(`фотография ${index}`)).not.toHaveJSProperty('naturalWidth', 0)
  }
})
