import { isAppleTouchDevice, readPlatformSnapshot, type PlatformSnapshot } from '@/shell/applePlatform'
import { locationAccess } from './locationAccess'
import t from './locationAccessTexts'

/** Windows of messengers and social networks, where nobody sees an address: on iPhones only browsers name Safari. */
const isInOtherApp = (platform: PlatformSnapshot) =>
  isAppleTouchDevice(platform) ? !/Safari\//.test(platform.userAgent) : /; wv\)/.test(platform.userAgent)

/** How to let this device tell where it is, in the words of the device at hand. */
export function howToAllowLocation() {
  const platform = readPlatformSnapshot()
  // An iPhone asks only once for an application, whatever the page hears of the permission.
  if (platform.native && isAppleTouchDevice(platform)) return t('apple.app')
  if (locationAccess.value === 'asks') return t('asks')
  const isInstalled = platform.standalone || platform.native
  if (!isInstalled && isInOtherApp(platform)) return t('inOtherApp')
  if (isAppleTouchDevice(platform)) return t(isInstalled ? 'apple.installed' : 'apple')
  if (/Android/.test(platform.userAgent)) return t(isInstalled ? 'android.installed' : 'android')
  return t('desktop')
}
