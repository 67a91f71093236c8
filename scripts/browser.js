import { existsSync } from 'node:fs'
import { must, run } from './run.js'

/** Debian's; Ubuntu's is a snap, which has a /tmp of its own. */
const CHROMIUM = '/usr/bin/chromium'

/** The browser of this machine; without one, Playwright takes its own. */
const findBrowser = () => process.env.CHROMIUM_PATH || (existsSync(CHROMIUM) ? CHROMIUM : undefined)

/**
 * Chromium draws what its address bar proposes as two pages beside every page, seen or not, which takes a third of the
 * processor. Only the last list of this switch counts, so that it repeats Playwright's own.
 */
const unneeded = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxFullPopup',
  'WebUIOmniboxAimPopup',
  'SpareRendererForSitePerProcess',
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
]

/** How every browser here is started. */
export const browserOptions = () => ({
  channel: 'chromium', // a whole browser: Playwright would choose a reduced one
  executablePath: findBrowser(),
  args: [`--disable-features=${unneeded.join()}`],
})

/** Needs the packages. */
export async function installBrowser() {
  const { chromium } = await import('@playwright/test')
  if (!findBrowser() && !existsSync(chromium.executablePath())) {
    const isRoot = process.getuid?.() === 0
    const isDebian = isRoot && (await run('grep -q ^ID=debian /etc/os-release')).ok
    await must(
      'Installing Chromium',
      isDebian
        ? 'apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install --yes chromium'
        : `npx playwright install --no-shell ${isRoot ? '--with-deps ' : ''}chromium`,
    )
  }
  // A system may lack libraries that it needs: better said once than by each journey.
  const browser = await chromium.launch(browserOptions())
  await browser.close()
}
