import { effectScope, shallowRef, watch } from 'vue'
import { codedError } from '@/lib/codedError'
import { hasNativePlugin } from '@/lib/nativeShell'
import { parseUrl } from '@/lib/parseUrl'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '@/server/logger'
import { allowBundleSwitch, delayBundleSwitchWhileBusy, shouldDeferUpdate } from './bundleSwitch'
import { compareBundleVersions } from './bundleVersions'
import { isCriticalSessionActive } from './criticalSession'
import { bundleOf, isBuiltin, updater, type OtaBundle, type OtaEventPayload } from './otaUpdater'
import t from './updateTexts'

const OTA_PLUGIN_EVENTS = [
  'download',
  'downloadComplete',
  'updateAvailable',
  'downloadFailed',
  'updateFailed',
  'appReloaded',
  'majorAvailable',
  'breakingAvailable',
  'noNeedUpdate',
] as const

export interface OtaEvent {
  type: (typeof OTA_PLUGIN_EVENTS)[number] | 'updateQueued' | 'bootstrapFailed'
  payload: OtaEventPayload
}

const lastEvent = shallowRef<OtaEvent>()
let queuedBundle: OtaBundle | undefined
let started: Promise<void> | undefined

/**
 * Confirms the running bundle, without which the phone goes back to the one before. Never rejects. What it listens to
 * lasts, even if a component was the first to ask.
 */
export const bootstrapOtaUpdates = () => (started ??= effectScope(true).run(start)!)

/** The listener hears the last event at once. That of a component ends with it. */
export const subscribeOtaEvents = (listener: (event: OtaEvent) => void) =>
  watch(lastEvent, event => event && listener(event), { immediate: true, flush: 'sync' })

/** The newer bundle that the phone shows after its next start. */
export const getQueuedOtaBundle = () => queuedBundle

/** Restarts the application, with the queued bundle if there is one. */
export async function applyOtaUpdate() {
  refuseDuringCall()
  await allowBundleSwitch()
  const bundle = bundleOf(await updater.getNextBundle().catch(() => null))
  // Somebody may have called since.
  refuseDuringCall()
  if (bundle && !isBuiltin(bundle)) await updater.set({ id: bundle.id })
  else await updater.reload()
}

function refuseDuringCall() {
  if (isCriticalSessionActive()) throw codedError('OTA_CRITICAL_SESSION', t('error.call'))
}

/** Whoever asks again during a download gets that one. */
export const downloadLatestOtaBundle = singleFlight(async () => {
  const [{ url, version, checksum, sessionKey, breaking }, { active, builtin }] = await Promise.all([
    updater.getLatest(),
    readVersions(),
  ])
  const steps = [active?.version, builtin]
    .map(known => compareBundleVersions(version, known))
    .filter(step => step !== null)
  const isNewer = steps.length > 0 && steps.every(step => step > 0)
  if (breaking || !isNewer || !url || parseUrl(url)?.protocol !== 'https:')
    throw new Error(t('error.notNewer'))

  const bundle = bundleOf(await updater.download({ url, version, checksum, sessionKey }))
  if (!bundle) throw new Error(t('error.notDownloaded'))
  await updater.next({ id: bundle.id })
  announceQueued(bundle)
  return bundle
})

async function start() {
  if (!hasNativePlugin('CapacitorUpdater')) return
  for (const type of OTA_PLUGIN_EVENTS) void updater.addListener(type, payload => relay(type, payload ?? {}))
  try {
    delayBundleSwitchWhileBusy()
    // Waits for nothing: the phone goes back from a bundle that says this too late.
    await updater.notifyAppReady()
    const { active, builtin } = await readVersions()
    // The store has brought a newer application than the bundle that was loaded over it.
    const isOutdated = active && !isBuiltin(active) && compareBundleVersions(active.version, builtin) === -1
    if (!isOutdated) await findQueuedBundle().catch(() => {})
    // Whoever talks or writes by now is left alone until the next start.
    else if (!shouldDeferUpdate()) await updater.reset({ toLastSuccessful: false })
  } catch (error) {
    const { message } = error as Error
    emit('bootstrapFailed', { message })
    logger.warn('OTA bootstrap failed:', message)
  }
}

function emit(type: OtaEvent['type'], payload: OtaEventPayload) {
  lastEvent.value = { type, payload }
}

function relay(type: OtaEvent['type'], payload: OtaEventPayload) {
  emit(type, payload)
  if (type === 'updateAvailable') void awaitQueuedBundle().catch(() => {})
}

/** The phone tells of a new bundle a moment before it has queued it. */
async function awaitQueuedBundle() {
  for (let tries = 0; tries < 5; tries++) {
    await pause(100 * tries)
    if (await findQueuedBundle()) return
  }
}

/** Whether the phone has queued another bundle than the running one, and none that would lead back. */
async function findQueuedBundle(): Promise<boolean> {
  const [next, { active, builtin }] = await Promise.all([updater.getNextBundle(), readVersions()])
  const bundle = bundleOf(next)
  if (!bundle || isBuiltin(bundle) || bundle.id === active?.id) return false
  if (bundle.version && bundle.version === active?.version) return false
  if (compareBundleVersions(bundle.version, builtin) === -1) return false
  announceQueued(bundle)
  return true
}

function announceQueued(bundle: OtaBundle) {
  queuedBundle = bundle
  emit('updateQueued', { bundle })
}

async function readVersions() {
  const [current, { version }] = await Promise.all([updater.current(), updater.getBuiltinVersion()])
  return { active: bundleOf(current), builtin: version || current.native }
}
