// The bridge brings this plugin along and complains when it is registered again.
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core'
import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { readAndroidSdkVersion } from './deviceInfo'

const ANDROID_15 = 35
/** The first web view that can draw behind the bars of Android 15. */
const EDGE_TO_EDGE_WEB_VIEW = 140

/** The dark style is meant for a dark ground: it draws light signs. */
function barStyles(shown: { darkTheme: boolean; darkPage: boolean; call: boolean }, android: number | null) {
  const bars = (statusBar: boolean, navigationBar: boolean) => ({
    statusBar: statusBar ? SystemBarsStyle.Dark : SystemBarsStyle.Light,
    navigationBar: navigationBar ? SystemBarsStyle.Dark : SystemBarsStyle.Light,
  })
  const webView = Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1])
  if (android && android < ANDROID_15) return bars(true, true)
  if (android && webView < EDGE_TO_EDGE_WEB_VIEW) return bars(false, false)
  const isDark = shown.darkTheme || shown.darkPage
  return bars(isDark || shown.call, isDark)
}

const report = (error: Error) =>
  logger.warn('Native system-bar style could not be synchronized:', error.message)

/** Keeps the phone's own bars readable on whatever the application shows behind them. */
export function createSystemBarStyleController() {
  const shown = { darkTheme: false, darkPage: false, call: false }
  let changes = 0
  let running: Promise<void> | undefined
  let android: number | null | undefined

  async function synchronize() {
    try {
      android ??= await readAndroidSdkVersion()
      let applied: number
      do {
        applied = changes
        const { statusBar, navigationBar } = barStyles(shown, android)
        await SystemBars.setStyle({ bar: SystemBarType.StatusBar, style: statusBar }).catch(report)
        // An iPhone has only one bar to style, and takes it for meant whichever is named.
        if (applied === changes && android) {
          await SystemBars.setStyle({ bar: SystemBarType.NavigationBar, style: navigationBar }).catch(report)
        }
      } while (applied !== changes)
    } catch (error) {
      report(error as Error)
    } finally {
      running = undefined
    }
  }

  /** What changes while the phone is being told is told next. */
  function refresh(): Promise<void> {
    if (!isNativeShell()) return Promise.resolve()
    changes++
    return (running ??= synchronize())
  }

  const follow = (what: keyof typeof shown) => (isShown: boolean) => {
    shown[what] = isShown
    return refresh()
  }

  return {
    setTheme: follow('darkTheme'),
    setDarkPage: follow('darkPage'),
    setCallActive: follow('call'),
    refresh,
  }
}

export const systemBarStyle = createSystemBarStyleController()
