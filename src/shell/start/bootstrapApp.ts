import { createPinia, type Pinia, type PiniaPluginContext } from 'pinia'
import { watchEffect, type App } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { getAuthToken, readTokenSignIn } from '@/server/auth/authStorage'
import { captureUtmParams } from '@/server/campaign'
import { createIdleLocationRuntime, featureHooks } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { reportUncaughtErrors } from '@/server/reports/errorReporter'
import { storePersistencePlugin } from '@/server/storePersistence'
import { canonicalizeLandingAddress } from '../analytics/landingAddress'
import AppRoot from '../AppRoot.vue'
import { hearWorkerNavigation } from '../back/hearWorkerNavigation'
import { bindStaleModuleRecovery } from '../recovery/bindStaleModuleRecovery'
import { isStaleModuleError } from '../recovery/staleModule'
import { installConsoleErrorBridge } from '../reports/consoleErrorBridge'
import { preloadFrame } from '../root/frame'
import { isSignedIn } from '../root/presence'
import { router } from '../router'
import { vAndroidImeObserver } from '../typing/imeObserver'
import { vAndroidImeModel } from '../typing/vAndroidImeModel'
import { vBrandedVideo } from '../typing/vBrandedVideo'
import { restoreLocale } from '../useI18n'
import { handleComponentError } from './componentErrors'
import { createTranslationSafeApp } from './translatedTexts'

declare global {
  interface Window {
    /** For what runs outside the application, such as whatever hears of push messages on a phone. */
    __appStores?: Pinia
    __appRouter?: typeof router
  }
}

/** Starts the application. Only what the first screen needs is here; AppCompanions brings the rest after it. */
export async function bootstrapApp() {
  reportUncaughtErrors()
  installConsoleErrorBridge()
  // Before anything is loaded on demand: features put their own in the place of these.
  setFeatureHooks()
  if (isNativeShell()) await confirmBundle()
  restoreLocale()
  const campaign = captureUtmParams()
  if (!isNativeShell()) canonicalizeLandingAddress(router.options.history, campaign)
  applyNativeWindowInset()

  const app = createTranslationSafeApp(AppRoot)
  const stores = createPinia().use(storePersistencePlugin).use(followSignIn)
  app.use(stores)
  window.__appStores = stores
  window.__appRouter = router
  hearWorkerNavigation()
  addDirectives(app)
  app.config.errorHandler = handleComponentError
  app.config.warnHandler = (message, _, trace) => logger.warn(message, trace)

  // The first step of the router may already meet a screen of an old release.
  bindStaleModuleRecovery(router)
  router.beforeEach(preloadFrame)
  app.use(router)
  await firstScreen()
  // Until now the start screen has stayed: there was nothing to show instead.
  const place = document.querySelector('#app')!
  place.replaceChildren()
  app.mount(place)
  // An error while the frame is set up ends in the handler above and leaves nothing to see.
  showStartFailure()
}

/** A screen of an old release has the page reloaded. One that is broken would leave people waiting for ever. */
async function firstScreen() {
  try {
    await router.isReady()
  } catch (error) {
    if (!isStaleModuleError(error)) document.querySelector('#app')?.replaceChildren()
    throw error
  }
}

/** Comes before everything that may fail, so that the phone goes back from a broken bundle and only from that. */
async function confirmBundle() {
  const confirm = async () => (await import('../updates/otaUpdates')).bootstrapOtaUpdates()
  await phoneAnswer(confirm).catch(error => logger.warn('OTA bootstrap:', error))
}

/** Before version 15, Android keeps the page itself clear of the phone's bars. */
function applyNativeWindowInset() {
  const version = /\bAndroid (\d+)/.exec(navigator.userAgent)?.[1]
  if (isNativeShell() && version && Number(version) < 15) {
    document.documentElement.classList.add('native-window-inset')
  }
}

/** From the moment when somebody can sign out, whatever else is still on its way. */
function followSignIn({ store }: PiniaPluginContext) {
  if (store.$id === 'auth') watchEffect(() => (isSignedIn.value = store.isAuthenticated))
}

/** What signing in and out must reach in the features. */
function setFeatureHooks() {
  const idle = createIdleLocationRuntime(async options => {
    const signIn = readTokenSignIn(getAuthToken())
    const { backgroundLocation } = await import('@/location/backgroundLocation')
    // By now somebody else may be there, who hasn't asked for it.
    if (readTokenSignIn(getAuthToken()) !== signIn) return { success: false, superseded: true }
    return backgroundLocation.start(options)
  })
  featureHooks.backgroundLocation = async () => idle
  if (isNativeShell()) {
    featureHooks.nativePlugins = async () => (await import('@/phone/nativePlugins')).plugins
    featureHooks.backgroundLocationPlugin = async () =>
      (await import('@/location/backgroundLocationPlugin')).backgroundLocationPlugin
  }
  featureHooks.pushClient = () => import('@/push/pushService')
  featureHooks.accountEndings.push(async () => {
    const { useInvitationsStore } = await import('../notices/invitationsStore')
    useInvitationsStore().clearAll()
  })
  // The pictures of the map show where somebody lives and drives.
  featureHooks.accountEndings.push(async () =>
    navigator.serviceWorker?.controller?.postMessage({ type: 'CLEAR_TILE_CACHE' }),
  )
}

function addDirectives(app: App) {
  app.directive('android-input', {})
  app.directive('android-ime-observer', vAndroidImeObserver)
  app.directive('android-ime-model', vAndroidImeModel)
  app.directive('branded-video', vBrandedVideo)
}

/** Says so when the start has left nothing on the page. */
export function showStartFailure() {
  const place = document.querySelector('#app')
  if (!place || place.childElementCount) return
  place.setAttribute('role', 'alert')
  place.textContent = 'Не удалось запустить Kivrel. Закройте приложение и откройте его снова.'
}
