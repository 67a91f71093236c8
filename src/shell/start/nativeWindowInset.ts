import { isNativeShell } from '@/lib/nativeShell'

/** Before version 15, Android keeps the page itself clear of the phone's bars. */
export function applyNativeWindowInset() {
  const version = /\bAndroid (\d+)/.exec(navigator.userAgent)?.[1]
  if (isNativeShell() && version && Number(version) < 15) {
    document.documentElement.classList.add('native-window-inset')
  }
}
