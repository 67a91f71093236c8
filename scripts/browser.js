import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { must, stop } from './run.js'

/** Chromium or Chrome, from the setting CHROMIUM_PATH or the search path. */
export const findBrowser = () =>
  process.env.CHROMIUM_PATH ||
  findProgram('chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable')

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
export const browserSwitches = [`--disable-features=${unneeded.join()}`]

export async function installBrowser() {
  if (findBrowser()) return
  if (process.getuid?.() !== 0 || !findProgram('apt-get')) {
    stop(
      'The journeys need Chromium or Chrome: install one, or tell where it is with the setting CHROMIUM_PATH.',
    )
  }
  await must(
    'Installing Chromium',
    'apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install --yes chromium',
  )
}

/** @param {string[]} names */
function findProgram(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders
    .flatMap(folder => names.map(name => join(folder, name)))
    .find(path => {
      try {
        accessSync(path, constants.X_OK)
        return true
      } catch {
        return false
      }
    })
}
