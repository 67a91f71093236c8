import type { Page } from '@playwright/test'
import type { CameraProps } from '../../src/navigation/camera/cameraProps'
import { expect, test } from './fixtures'

test.use({ client: 'parts' })

declare global {
  /** Of the map and what it tells. */
  var drive: {
    start(given: Partial<CameraProps>): void
    camera: CameraProps
    events: string[]
  }
}

const start = { lat: 54.7104, lon: 20.5101 }
const route = [
  [54.7104, 20.5101],
  [54.7104, 20.5128],
  [54.74, 20.5128],
] as const
const finish = { lat: 54.74, lon: 20.5128 }

async function open(page: Page) {
  await page.goto('/tests/browser/camera.html')
  await page.waitForFunction(() => 'drive' in globalThis)
  await page.evaluate(
    ([start, routeGeometry, destination]) =>
      drive.start({
        position: { ...start, speed: 12, heading: 90, timestamp: Date.now() },
        routeGeometry,
        destination,
        // Whoever sets off looks at the whole way first.
        follow: false,
      }),
    [start, route, finish] as const,
  )
}
const events = (page: Page) => page.evaluate(() => drive.events)
const change = (page: Page, changes: Partial<CameraProps>) =>
  page.evaluate(changes => void Object.assign(drive.camera, changes), changes)

const arrow = (page: Page) => page.getByRole('img', { name: 'Ваше положение на маршруте' })
const flag = (page: Page) => page.getByRole('img', { name: 'Пункт назначения' })
/** Which direction is up. */
const bearing = (page: Page) =>
  page
    .locator('.navigation-camera-host')
    .evaluate(host => Math.round(parseFloat(host.style.getPropertyValue('--map-bearing'))))

test('the map goes and turns with the driver, and shows the whole route when asked', async ({ page }) => {
  await open(page)
  await expect.poll(() => events(page)).toEqual(['loading', 'ready'])
  expect(await bearing(page)).toBe(90)
  const before = (await arrow(page).boundingBox())!
  const fromThere = async () => {
    const { x, y } = (await arrow(page).boundingBox())!
    return Math.hypot(x - before.x, y - before.y)
  }

  await page.mouse.move(200, 400)
  await page.mouse.wheel(0, -300)
  await expect.poll(() => events(page)).toEqual(['loading', 'ready', 'interaction-start', 'interaction-end'])
  expect(await fromThere()).toBeGreaterThan(20)
  await change(page, { follow: true })
  await expect.poll(fromThere, 'back to whoever stands still').toBeLessThan(2)

  const position = { lat: 54.713, lon: 20.5128, speed: 12, heading: 0 }
  await change(page, { position: { ...position, timestamp: Date.now() } })
  await expect.poll(() => bearing(page)).toBe(0)
  await expect.poll(fromThere).toBeLessThan(2)
  await expect(flag(page)).not.toBeInViewport()

  await change(page, { overview: true, follow: false })
  await expect(flag(page)).toBeInViewport({ ratio: 1 })
  await page.setViewportSize({ width: 844, height: 390 })
  await expect(arrow(page)).toBeInViewport({ ratio: 1 })
  await expect(flag(page)).toBeInViewport({ ratio: 1 })

  await page.evaluate(() => {
    const press = () => drive.events.push('sign pressed')
    const place = { lat: 54.725, lon: 20.5128 }
    drive.camera.signs = [{ id: '1', place, label: 'Дорога перекрыта', icon: { render: () => null }, press }]
  })
  await page.getByRole('button', { name: 'Дорога перекрыта' }).click()
  expect((await events(page)).pop()).toBe('sign pressed')

  await change(page, { overview: false, follow: true })
  await expect(flag(page)).not.toBeInViewport()
  await page.setViewportSize({ width: 390, height: 844 })
  await expect.poll(fromThere, 'also when somebody turns the phone at a light').toBeLessThan(2)
})

test('drivers go on with pictures where the vector map is missing, and without the camera when drawing fails', async ({
  page,
  service,
  allowErrors,
}) => {
  allowErrors(/404/)
  await service.fault({ path: '/tiles/nw-russia/*/*/*', status: 404, times: 0 })
  const picture = page.waitForResponse(/\/tiles\/\d+\/\d+\/\d+\.png/)
  await open(page)
  await picture
  await expect.poll(() => events(page)).toEqual(['loading', 'loading', 'ready'])

  await page.evaluate(() => {
    const canvas = document.querySelector<HTMLCanvasElement>('.maplibregl-canvas')!
    canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext()
  })
  await expect.poll(() => events(page)).toContain('error: WebGL context lost')
  await expect(page.locator('.maplibregl-canvas')).toHaveCount(0)
})

test('ground that a bad line has lost is asked for again', async ({ page, service, allowErrors }) => {
  allowErrors(/503/)
  await service.fault({ path: '/tiles/nw-russia/*/*/*', status: 503 })
  const lost = page.waitForResponse(response => response.status() === 503)
  await open(page)
  const address = (await lost).url()
  await page.waitForResponse(response => response.url() === address && response.ok())
  await expect.poll(() => events(page)).toEqual(['loading', 'ready'])
})

test('without any ground the camera gives way to the other map', async ({ page, service, allowErrors }) => {
  allowErrors(/503/)
  await service.fault({ path: '/tiles/nw-russia/*/*/*', status: 503, times: 0 })
  await service.fault({ path: '/tiles/*/*/*', status: 503, times: 0 })
  await open(page)
  await expect.poll(() => events(page)).toEqual(['loading', 'loading', 'error: No map tiles'])
})
