import type { Page } from '@playwright/test'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
/** The list draws what has been scrolled into sight with its next frames. Nobody is quick enough to press before that. */
async function scrollAndPress(page: Page, name: string) {
  await button(page, name).scrollIntoViewIfNeeded()
  await button(page, name).click()
}
const isPaused = (page: Page, medium: 'audio' | 'video') =>
  page.locator(medium).evaluate((element: HTMLMediaElement) => element.paused)

test.beforeEach(async ({ service, signIn, page }) => {
  await service.reset('demo')
  const { requests } = await service.state()
  await signIn(page, 'anna')
  await page.goto(`/chat/${requests.find(({ status }) => status === 'completed')!.id}`)
})

test('a voice message and a film are played one at a time, and the film over the whole screen', async ({
  page,
}) => {
  // Both last a few seconds only: what has come to its end by itself is paused, too.
  for (const medium of ['audio', 'video'])
    await page.locator(medium).evaluate((element: HTMLMediaElement) => (element.loop = true))
  await scrollAndPress(page, 'Воспроизвести аудио')
  await expect(button(page, /^Скорость/)).toBeVisible()
  await scrollAndPress(page, 'Воспроизвести видео')
  await expect.poll(() => isPaused(page, 'audio')).toBe(true)

  await scrollAndPress(page, 'Открыть на весь экран')
  const film = page.getByRole('dialog', { name: 'Полноэкранное видео из чата' })
  await film.getByRole('slider', { name: 'Позиция видео' }).press('Home')
  await button(page, 'Выйти из полноэкранного режима').click()
  await expect(film).toBeHidden()
  await expect(button(page, 'Открыть на весь экран')).toBeVisible()
})

test('a finger that begins to scroll on a voice message leaves it at its beginning', async ({ page }) => {
  const place = page.getByRole('slider', { name: 'Позиция голосового сообщения' })
  await place.scrollIntoViewIfNeeded()
  await expect(page.getByRole('log').locator('> div'), 'it stands still').toHaveCSS('pointer-events', 'auto')
  const { x, y, width, height } = (await place.boundingBox())!
  const finger = await putFinger(page, x + 0.7 * width, y + height / 2)
  await finger.slideUp(100)
  await finger.lift()
  await expect(place).toHaveAttribute('aria-valuenow', '0')
})

test('a film that did not come is asked for again', async ({ page, allowErrors }) => {
  allowErrors(/404/)
  const source = (await page.locator('video').getAttribute('src'))!
  await page.route(source, route => route.fulfill({ status: 404 }))
  await page.reload()
  await expect(page.getByText('Ошибка загрузки')).toBeVisible()
  await page.unroute(source)
  await button(page, 'Повторить загрузку видео').click()
  await expect.poll(() => isPaused(page, 'video')).toBe(false)
  await expect(page.getByText('Ошибка загрузки')).toBeHidden()
})

test('a film of which the browser understands only the sound can be saved, and seen elsewhere', async ({
  page,
}) => {
  const sound = await page.request.get((await page.locator('audio').getAttribute('src'))!)
  const film = (await page.locator('video').getAttribute('src'))!
  await page.route(film, route => route.fulfill({ response: sound }))
  await page.reload()
  await expect(page.getByText('Только звук')).toBeVisible()
  await expect(page.getByRole('link', { name: 'Скачать видео' })).toHaveAttribute('href', film)
  await button(page, 'Воспроизвести видео').click()
  await expect.poll(() => isPaused(page, 'video')).toBe(false)
})

test('the photos of a chat stand together, and the way back leads through all that is open', async ({
  page,
}) => {
  await button(page, 'Меню чата').click()
  await page.getByRole('menuitem', { name: 'Галерея' }).click()
  const gallery = page.getByRole('dialog', { name: 'Медиа в чате' })
  await gallery.getByRole('button', { name: 'Изображение из чата' }).dblclick()
  const photo = page.getByRole('dialog', { name: /^Полноэкранный просмотр/ })
  await photo.getByRole('button', { name: 'Увеличить фотографию' }).click()
  await expect(photo.getByRole('status')).toHaveText('150%')

  await page.keyboard.press('Escape')
  await expect(photo).toBeHidden()
  await expect(gallery).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(gallery).toBeHidden()
  await expect(button(page, 'Меню чата')).toBeFocused()
})

test('a film plays also where it is opened alone, and a document is saved under its name', async ({
  page,
  service,
}) => {
  await page.goto((await page.locator('video').getAttribute('src'))!)
  await page.locator('video').evaluate((film: HTMLVideoElement) => film.play())

  const { messages } = await service.state()
  await page.goto(`/direct-chat/${messages.find(({ document_url }) => document_url)!.chat_id}`)
  const saved = page.waitForEvent('download')
  await button(page, 'Скачать документ Памятка водителю.pdf').click()
  expect((await saved).suggestedFilename()).toBe('Памятка водителю.pdf')
})
