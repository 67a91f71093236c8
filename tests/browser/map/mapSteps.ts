import type { Locator, Page } from '@playwright/test'
import { expect } from '../fixtures'
import { stopTime } from '../letPass'

export type Point = [lat: number, lon: number]

/**
 * Waits until the map has come to the person. On the way it grows around their point, which hardly moves; markers that
 * do would pass under a press. At the end it has a whole zoom.
 */
export const mapAtRest = (page: Page) =>
  expect.poll(() => page.evaluate(() => JSON.parse(localStorage.osm_state ?? '{}').zoom % 1)).toBe(0)

/** Opens the menu of a place. */
export async function pressPlace(page: Page, position: { x: number; y: number }) {
  await mapAtRest(page)
  await page.locator('#osm-map').click({ button: 'right', position })
}

/** What somebody who drives sees of the way. */
export const guidance = (page: Page) => page.getByRole('region', { name: 'Ведение по маршруту' })

/** The route that somebody is guided along, as their device keeps it. */
export const routeOf = (page: Page) =>
  page.evaluate(
    () =>
      JSON.parse(localStorage.tarvex_navigation_route_cache_v3).route as { id: number; geometry: Point[] },
  )

/**
 * Lets a driver come to the end of their way, on a page whose clock is installed. What they read there goes by itself
 * after five seconds, within which a busy machine presses nothing: from here on time stands still for the page.
 */
export async function arriveAt(page: Page, [latitude, longitude]: Point, news: Locator) {
  await stopTime(page)
  await page.context().setGeolocation({ latitude, longitude, accuracy: 8 })
  const isThere = async () => (await page.clock.runFor(50), news.isVisible())
  await expect.poll(isThere).toBe(true)
  await page.clock.runFor(500) // until it stands in its place and takes a press
}
