import type { Page } from '@playwright/test'

export type Point = [lat: number, lon: number]

/** Opens the menu of a place. The map stands still once it has come to the person, and no marker passes under the press. */
export async function pressPlace(page: Page, position: { x: number; y: number }) {
  await page.getByRole('button', { name: /^Вы здесь/ }).hover()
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
