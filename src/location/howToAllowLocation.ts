import { isAppleTouchDevice, readPlatformSnapshot } from '@/shell/applePlatform'
import { locationAccess } from './locationAccess'
import t from './locationAccessTexts'

/** How to let this device tell where it is, in the words of the device at hand. */
export function howToAllowLocation() {
  if (locationAccess.value === 'asks') return t('asks')
  const platform = readPlatformSnapshot()
  const isInstalled = platform.standalone || platform.native
  if (isAppleTouchDevice(platform)) return t(isInstalled ? 'apple.installed' : 'apple')
  if (/Android/.test(platform.userAgent)) return t(isInstalled ? 'android.installed' : 'android')
  return t('desktop')
}
