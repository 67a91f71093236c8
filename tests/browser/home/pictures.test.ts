/*
 * Checks how pictures change: the slides of the stories by touch, by button and on their own, and
 * the scene on the dashboard when the colour scheme does.
 */
import { expect, test } from '../fixtures'

test('the stories turn under a finger, and go on by themselves after every touch @desktop', async ({
  page,
}) => {
  await page.goto('/')
  const stories = page.getByRole('region', { name: 'Люди помогают людям' })
  const slide = (number: number) => stories.getByRole('group', { name: `Слайд ${number} из 6` })
  // Stopped first, so that no slide turns by itself between the presses.
  await stories.getByRole('button', { name: 'Остановить показ' }).click()
  await expect(slide(1)).toBeVisible()
  // A press 20 px from the left edge leads back, from slide 1 round to 6; one at 200 px leads on,
  // from 6 round to 1.
  await slide(1).click({ position: { x: 20, y: 300 } })
  await expect(slide(6)).toBeVisible()
  await slide(6).click({ position: { x: 200, y: 300 } })
  await expect(slide(1)).toBeVisible()

  await stories.getByRole('button', { name: 'Следующий слайд' }).click()
  await expect(slide(2)).toBeVisible()
  // They go on only in sight, and what loads above may have moved them.
  await slide(2).evaluate(story => story.scrollIntoView({ block: 'center' }))
  await stories.getByRole('button', { name: 'Продолжить показ' }).click()
  await expect(slide(3)).toBeVisible()
})

test('the scene behind the welcome goes with the theme', async ({ page, service, signIn }) => {
  await service.reset('demo')
  await signIn(page, 'anna')
  await page.emulateMedia({ colorScheme: 'light' })
  await page.goto('/dashboard')
  // Gives 0 until the image has loaded, so that polling waits for the picture itself and not just
  // for its address.
  const picture = () =>
    page
      .locator('.weekday-scene img')
      .evaluate((image: HTMLImageElement) => image.naturalWidth && image.currentSrc)
  await expect.poll(picture).toMatch(/day-day-/)
  await page.emulateMedia({ colorScheme: 'dark' })
  await expect.poll(picture).toMatch(/day-night-/)
})
