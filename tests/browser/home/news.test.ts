import type { Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { pretendToBeAPhone } from '../nativeShell'

const article = (page: Page) => page.getByRole('dialog', { name: 'Как прикурить машину' })
const photo = (page: Page) => page.getByRole('dialog', { name: /^Фотография/ })

test.beforeEach(({ service }) => service.reset('demo'))

test('an article is read with its film and photos, and left step by step @desktop', async ({ openAs }) => {
  const page = await openAs('anna', '/dashboard')
  const card = page.getByRole('button', { name: /Как прикурить машину/ })
  await card.click()
  await expect(article(page).locator('video')).toHaveJSProperty('paused', true)
  await expect(article(page).getByText('Красный провод')).toBeVisible()
  await article(page).getByRole('button', { name: 'Открыть видео во весь экран' }).click()
  await expect.poll(() => page.evaluate(() => document.fullscreenElement?.tagName)).toBe('VIDEO')
  await page.evaluate(() => document.exitFullscreen())

  await article(page).getByRole('button', { name: 'Открыть фотографию 2', exact: true }).click()
  await expect(article(page).locator('video')).toHaveCount(0)
  await article(page).getByRole('button', { name: 'Следующая фотография' }).click()
  await article(page).getByRole('button', { name: 'Открыть фотографию 1 во весь экран' }).dblclick()
  const size = photo(page).getByRole('status')
  const grow = photo(page).getByRole('button', { name: 'Увеличить фотографию' })
  await expect(grow).toBeEnabled() // the photo has come
  await page.keyboard.press('+')
  await expect(size).toHaveText('150%')
  while (await grow.isEnabled()) await grow.click()
  await expect(size).toHaveText('500%')
  await page.keyboard.press('-')
  await expect(size).toHaveText('450%')
  await page.keyboard.press('ArrowLeft')
  await expect(photo(page)).toHaveAccessibleName('Фотография 2 из 2')
  await expect(size).toHaveText('100%')

  await page.keyboard.press('Escape')
  await expect(photo(page)).toBeHidden()
  await expect(article(page)).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(article(page)).toBeHidden()
  await expect(card).toBeFocused()
})

test('a link opens its article, and tells when there is none', async ({ openAs, service, allowErrors }) => {
  allowErrors(/404/)
  const page = await openAs('anna', '/dashboard?article=3')
  const poll = page.getByRole('dialog').getByRole('link', { name: 'Открыть опрос в Telegram' })
  await expect(poll).toHaveAttribute('href', 'https://telegram.invalid/kivrel/12')

  await page.goto('/dashboard?article=6')
  await expect(page.getByText('Статья недоступна')).toBeVisible()
  await page.goto('/dashboard?article=03')
  await expect(page.getByRole('button', { name: /Мост откроют/ })).toBeVisible()
  expect(await service.countReceived({ path: '/api/v1/articles/03' })).toBe(0)
})

test('news that can’t be read say so, and leave the rest of the page alone', async ({ openAs, service }) => {
  const end = await service.fault({ path: '/api/v1/articles/published', body: { success: true }, times: 99 })
  const page = await openAs('anna', '/dashboard')
  const news = page.getByRole('region', { name: 'Новости и статьи' })
  await expect(news.getByRole('heading', { name: 'Не удалось загрузить новости' })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Ваша статистика' })).toBeVisible()

  await end()
  await news.getByRole('button', { name: 'Повторить' }).click()
  await expect(news.getByRole('button', { name: /Мост откроют/ })).toBeVisible()
  await expect(news.getByRole('heading', { name: 'Новости и статьи' })).toBeFocused()
})

test('a film that a bad line has lost can be asked for again', async ({ openAs, service, allowErrors }) => {
  allowErrors(/503/)
  const end = await service.fault({ path: '/uploads/articles/*', status: 503, body: '', times: 0 })
  const page = await openAs('anna', '/dashboard?article=1')
  const retry = article(page).getByRole('button', { name: 'Видео не загрузилось' })
  await expect(retry).toBeVisible()
  await end()
  await retry.click()
  await expect(article(page).locator('video')).toHaveJSProperty('readyState', 4)
})

test('the phone’s application shows a film at the same place, and opens links in the browser', async ({
  context,
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/socket\.io/)
  await pretendToBeAPhone(context, service, {
    ScreenOrientation: { orientation: { type: 'portrait-primary' }, lock: {}, unlock: {} },
    Browser: { open: {} },
  })
  await signIn(page, 'anna')
  await page.goto('/dashboard?article=1')
  const inPage = article(page).locator('video')
  await expect(inPage).toHaveJSProperty('readyState', 4)
  await inPage.evaluate((video: HTMLVideoElement) => (video.currentTime = 2))
  await article(page).getByRole('button', { name: 'Открыть видео во весь экран' }).click()
  const screen = page.getByRole('dialog', { name: 'Полноэкранное видео новости' })
  await expect
    .poll(() => screen.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(2)
  await screen.getByRole('button', { name: 'Закрыть полноэкранное видео' }).click()
  expect(await inPage.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(2)
  const turns = () =>
    page.evaluate(() =>
      nativeCalls
        .filter(([name]) => name.startsWith('ScreenOrientation'))
        .map(([name, options]) => options?.orientation ?? name),
    )
  await expect
    .poll(turns)
    .toEqual(['ScreenOrientation.orientation', 'landscape', 'portrait-primary', 'ScreenOrientation.unlock'])

  await page.goto('/dashboard?article=4')
  await page.getByRole('link', { name: 'памятка' }).click()
  await expect
    .poll(() => page.evaluate(() => nativeCalls))
    .toContainEqual(['Browser.open', { url: 'https://tips.invalid/winter', windowName: '_system' }])
})
