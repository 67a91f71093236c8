/**
 * A cheap phone on an ordinary mobile network, the one that browsers call "Fast 4G": milliseconds, and bytes in
 * a second. On a slower one the download would be nearly all of the time, and that has a limit of its own.
 * @type {import('@playwright/test').BrowserContextOptions}
 */
const phone = {
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
  // It comes after the first screen, and reloads the page once.
  serviceWorkers: 'block',
  geolocation: { latitude: 54.71, longitude: 20.51 },
  permissions: ['geolocation'],
}
const network = {
  offline: false,
  latency: 165,
  downloadThroughput: 8_100_000 / 8,
  uploadThroughput: 1_350_000 / 8,
}
const cpu = { rate: 4 }

const QUIET_MS = 1000

/** Runs in the page. Phones that save data don't fetch what other screens would need in a dead spot. */
export const saveData = () =>
  Object.defineProperty(Reflect.get(navigator, 'connection'), 'saveData', { value: true })

/**
 * What somebody opens who has nothing of the application yet, but perhaps a sign-in.
 * @typedef {object} Visit
 * @property {string} address
 * @property {string[]} content parts without which the screen is of no use
 * @property {Record<string, string>} [stored] what the browser has kept
 */

/**
 * How many kB a screen brings, as they travel: until it can be used, and right after.
 * @param {import('@playwright/test').Browser} browser
 * @param {Visit} visit
 */
export async function weigh(browser, visit) {
  const page = await openPage(browser, visit)
  /** @type {import('@playwright/test').Request[]} */
  const finished = []
  page.on('requestfinished', request => finished.push(request))
  await page.addInitScript(saveData)
  await page.goto(visit.address)
  await page.evaluate('usable')
  let known
  do {
    known = finished.length
    await page.waitForTimeout(QUIET_MS)
  } while (finished.length > known)

  const kB = { scripts: 0, rest: 0 }
  for (const request of finished) {
    const { responseBodySize } = await request.sizes()
    // By name, and each once: the page fetches some scripts before it runs them, and what then comes from the cache has
    // less than no size.
    const kind = new URL(request.url()).pathname.endsWith('.js') ? 'scripts' : 'rest'
    kB[kind] += Math.max(0, responseBodySize) / 1000
  }
  await page.context().close()
  return kB
}

/**
 * Milliseconds until a slow phone can use a screen.
 * @param {import('@playwright/test').Browser} browser
 * @param {Visit} visit
 */
export async function timeUntilUsable(browser, visit) {
  const page = await openPage(browser, visit)
  const device = await page.context().newCDPSession(page)
  await device.send('Network.emulateNetworkConditions', network)
  await device.send('Emulation.setCPUThrottlingRate', cpu)
  await page.goto(visit.address)
  const time = await page.evaluate('usable')
  await page.context().close()
  return /** @type {number} */ (time)
}

/**
 * @param {import('@playwright/test').Browser} browser
 * @param {Visit} visit
 */
async function openPage(browser, { address, content, stored = {} }) {
  const { origin } = new URL(address)
  const localStorage = Object.entries(stored).map(([name, value]) => ({ name, value }))
  const storageState = { cookies: [], origins: [{ origin, localStorage }] }
  const context = await browser.newContext({ ...phone, storageState })
  const page = await context.newPage()
  await page.addInitScript(watch, content)
  return page
}

/**
 * Runs in the page. It can be used once its own content is painted, nothing in view is still loading, and the
 * main thread answers without delay.
 * @param {string[]} content
 */
function watch(content) {
  /** @param {Element} element */
  const isInView = element => {
    const { top, bottom } = element.getBoundingClientRect()
    return element.checkVisibility() && top < innerHeight && bottom > 0
  }
  const isThere = () =>
    content.every(part => document.querySelector(part)?.checkVisibility()) &&
    ![...document.querySelectorAll('[aria-busy="true"]')].some(isInView)

  async function becomeUsable() {
    while (performance.now() < 60_000) {
      const there = isThere()
      const asked = performance.now()
      await new Promise(requestAnimationFrame)
      await new Promise(answer => setTimeout(answer))
      const answered = performance.now()
      if (there && answered - asked < 50) return answered
    }
    throw new Error(`${location.pathname} does not become usable (${content})`)
  }
  Object.assign(window, { usable: becomeUsable() })
}
