import { expect, test } from './fixtures'
import { askForHelp } from './requestSteps'

test('of a thousand people who need help all are listed, and few at a time', async ({ openAs, service }) => {
  await askForHelp(service, 'anna')
  const page = await openAs('igor', '/support')
  await page.route('**/api/v1/help-requests?*', async route => {
    const reply = (await (await route.fetch()).json()) as { data: object[] }
    const data = Array.from({ length: 1000 }, () => ({ ...reply.data[0], id: crypto.randomUUID() }))
    await route.fulfill({ json: { ...reply, data, count: data.length } })
  })
  const map = page.getByRole('link', { name: 'Карта' })
  const { rows, most } = await map.evaluate(async (link: HTMLElement) => {
    const countRows = () => document.querySelectorAll('a[href^="/responses/"]').length
    let [rows, most] = [0, 0]
    link.click()
    while (rows < 1000) {
      await new Promise(requestAnimationFrame)
      scrollTo(0, document.documentElement.scrollHeight)
      const now = countRows()
      most = Math.max(most, now - rows)
      rows = now
    }
    return { rows, most }
  })
  expect(rows).toBe(1000)
  expect(most, 'new rows between two pictures').toBeLessThanOrEqual(50)
})
