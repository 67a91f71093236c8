import { expect, test } from './fixtures'
import { askForHelp } from './requestSteps'

test(
  'a thousand people who need help are listed within a second, and quick to scroll',
  { tag: '@timed' },
  async ({ openAs, service }) => {
    await askForHelp(service, 'anna')
    const page = await openAs('igor', '/support')
    await page.route('**/api/v1/help-requests?*', async route => {
      const reply = (await (await route.fetch()).json()) as { data: object[] }
      const data = Array.from({ length: 1000 }, () => ({ ...reply.data[0], id: crypto.randomUUID() }))
      await route.fulfill({ json: { ...reply, data, count: data.length } })
    })
    const map = page.getByRole('link', { name: 'Карта' })
    const { listed, rows, slowest } = await map.evaluate(async (link: HTMLElement) => {
      const countRows = () => document.querySelectorAll('a[href^="/responses/"]').length
      const nextFrame = () => new Promise(requestAnimationFrame)
      const pressed = performance.now()
      link.click()
      while (countRows() < 20) await nextFrame()
      await nextFrame()
      const listed = performance.now() - pressed

      let slowest = 0
      for (let step = 0; step < 300; step++) {
        const before = performance.now()
        scrollBy(0, 400)
        await nextFrame()
        slowest = Math.max(slowest, performance.now() - before)
      }
      return { listed, rows: countRows(), slowest }
    })
    expect(listed).toBeLessThan(1000)
    expect(rows).toBe(1000)
    expect(slowest, 'the longest wait for a picture').toBeLessThan(250)
  },
)
