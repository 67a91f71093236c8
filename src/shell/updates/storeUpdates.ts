import { listen } from '@/lib/listen'
import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { CRITICAL_SESSION_EVENT } from '@/server/sounds/criticalAudioSession'
import { shouldDeferUpdate } from './bundleSwitch'
import { isCriticalSessionActive } from './criticalSession'

const FIRST_CHECK_AFTER_MS = 2500
const CHECK_EVERY_MS = 15 * 60_000

/** The store's numbers for what we act on. */
const AVAILABLE = 2
const DOWNLOADED = 1

interface RuStoreUpdate {
  checkForUpdate(): Promise<{
    updateAvailability?: number | string
    installStatus?: number | string
    flexibleAllowed?: boolean
    versionCode?: number | string
  }>
  /** Downloads in the background while the application is in use. */
  startFlexibleUpdate(): Promise<unknown>
  completeFlexibleUpdate(): Promise<unknown>
  addListener(
    name: 'installStateChanged',
    handler: (state: { installStatus?: number | string }) => void,
  ): Promise<unknown>
}

const store = nativePlugin<RuStoreUpdate>('RuStoreUpdate')

let lastCheckAt = 0
let startedVersion = 0
/** A downloaded update waits for a better moment. */
let isInstallDeferred = false

/** Lets the store update the application, if it came from there. */
export function bootstrapRuStoreUpdates() {
  if (!hasNativePlugin('RuStoreUpdate')) return
  void store.addListener('installStateChanged', ({ installStatus }) => {
    if (Number(installStatus) === DOWNLOADED) void install()
  })
  listen(window, CRITICAL_SESSION_EVENT, () => {
    if (isInstallDeferred) void install()
  })
  setTimeout(checkRuStoreUpdate, FIRST_CHECK_AFTER_MS)
}

/** For every return to the application; asks the store only when the last time is a while ago. */
export async function checkRuStoreUpdate() {
  // A clock that was set back must not put it off.
  const isDue = Math.abs(Date.now() - lastCheckAt) >= CHECK_EVERY_MS
  if (!isDue || !hasNativePlugin('RuStoreUpdate')) return
  lastCheckAt = Date.now()
  try {
    const update = await store.checkForUpdate()
    if (Number(update.installStatus) === DOWNLOADED) return await install()
    const isWanted = Number(update.updateAvailability) === AVAILABLE && update.flexibleAllowed !== false
    const version = Number(update.versionCode) || 0
    if (!isWanted || isCriticalSessionActive() || (version && version === startedVersion)) return
    startedVersion = version
    await store.startFlexibleUpdate()
  } catch (error) {
    logger.warn('RuStore update flow was not started:', (error as Error).message)
  }
}

/** Restarts the application, so never while somebody talks, drives or writes, or is elsewhere. */
async function install() {
  isInstallDeferred = shouldDeferUpdate() || document.hidden
  if (isInstallDeferred) return
  try {
    await store.completeFlexibleUpdate()
  } catch (error) {
    isInstallDeferred = true
    logger.warn('RuStore update installation deferred:', (error as Error).message)
  }
}
