/**
 * A cheap phone on an ordinary mobile network, the one that browsers call "Fast 4G": milliseconds, and bytes in
 * a second. On a slower one the download would be nearly all of the time, and that has a limit of its own.
 */
const phone = /** @type {const} */ ({
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
  // It comes after the first screen, and reloads the page once.
  serviceWorkers: 'block',
})
const network = {
  offline: false,
  latency: 165,
  downloadThroughput: 8_100_000 / 8,
  uploadThroughput: 1_350_000 / 8,
}
const cpu = { rate: 4 }

/**
 * How many bytes the first screen brings, as they travel: until it can be used, and right after.
 * @param {import('@playwright/test').Browser} browser
 * @param {string} address
 * @param {string} content what the screen itself shows
 */
export async function weigh(browser, address, content) {
  const page = await browser.newPage(phone)
  const sizes = { script: 0, styles: 0, rest: 0 }
  page.on('requestfinished', async request => {
    const { responseBodySize } = await request.sizes()
    // By name: the page fetches some scripts before it runs them.
    const ending = new URL(request.url()).pathname.match(/\.(js|css)$/)?.[1]
    sizes[ending === 'js' ? 'script' : ending === 'css' ? 'styles' : 'rest'] += responseBodySize
  })
  await page.addInitScript(watch, content)
  await page.goto(address)
  await page.evaluate('usable')
  await page.waitForTimeout(2000)
  await page.close()
  return sizes
}

/**
 * Milliseconds until a slow phone that opens the address for the first time can use it.
 * @param {import('@playwright/test').Browser} browser
 * @param {string} address
 * @param {string} content what the screen itself shows
 */
export async function timeUntilUsable(browser, address, content) {
  const context = await browser.newContext(phone)
  const page = await context.newPage()
  const device = await context.newCDPSession(page)
  await device.send('Network.emulateNetworkConditions', network)
  await device.send('Emulation.setCPUThrottlingRate', cpu)
  await page.addInitScript(watch, content)
  await page.goto(address)
  const time = await page.evaluate('usable')
  await context.close()
  return /** @type {number} */ (time)
}

/**
 * Runs in the page. It can be used once its own content is painted, nothing in view is still loading, and the
 * main thread answers without delay.
 * @param {string} content
 */
function watch(content) {
  /** @param {Element} element */
  const isInView = element => {
    const { top, bottom } = element.getBoundingClientRect()
    return element.checkVisibility() && top < innerHeight && bottom > 0
  }
  const isThere = () =>
    document.querySelector(content)?.checkVisibility() &&
    ![...document.querySelectorAll('[aria-busy="true"]')].some(isInView)

  async function becomeUsable() {
    while (performance.now() < 30_000) {
      const there = isThere()
      const asked = performance.now()
      await new Promise(requestAnimationFrame)
      await new Promise(answer => setTimeout(answer))
      const answered = performance.now()
      if (there && answered - asked < 50) return answered
    }
    throw new Error(`The first screen does not become usable (${content})`)
  }
  Object.assign(window, { usable: becomeUsable() })
}
