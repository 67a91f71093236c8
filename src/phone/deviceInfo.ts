/*
 * Describes the device, its battery and its network, asking the native plugin first and filling in
 * from the browser. A browser and a failed plugin call both come out of fromPhone as null, and
 * each method of deviceInfo replaces that null in its own way. The Android version check goes
 * straight to the plugin, so it can reject.
 */
import { devicePlatform, isNativeShell, nativePlugin } from '@/lib/nativeShell'

interface DeviceDescription {
  manufacturer: string
  model: string
  platform: string
  osVersion: string
  sdkVersion: number
  appVersion: string
  appBuild: number
}

interface Battery {
  /** Per cent, -1 when nobody knows. */
  level: number
  isCharging: boolean
}

interface NetworkKind {
  connected: boolean
  wifi: boolean
  cellular: boolean
}

interface DeviceInfoPlugin {
  getInfo(): Promise<DeviceDescription>
  getBatteryInfo(): Promise<Battery>
  getNetworkInfo(): Promise<NetworkKind>
}

/** What only some browsers tell. */
type TellingNavigator = Navigator & {
  getBattery?: () => Promise<{ level: number; charging: boolean }>
  connection?: { type?: string }
}

const plugin = nativePlugin<DeviceInfoPlugin>('DeviceInfo')

const fromPhone = async <Answer>(ask: () => Promise<Answer>): Promise<Answer | null> =>
  isNativeShell() ? ask().catch(() => null) : null

/**
 * Keeps the first answer for as long as the page lives, and that includes the browser's substitute
 * after a failed call.
 */
let description: DeviceDescription | undefined

/** What the application runs on: what the phone says, else what the browser knows. Nothing here rejects. */
export const deviceInfo = {
  async getInfo(): Promise<DeviceDescription> {
    return (description ??= (await fromPhone(plugin.getInfo)) ?? {
      manufacturer: 'Unknown',
      model: navigator.userAgent,
      platform: 'web',
      osVersion: navigator.platform,
      sdkVersion: 0,
      appVersion: '1.0.190',
      appBuild: 190,
    })
  },

  async getBatteryInfo(): Promise<Battery> {
    const told = await fromPhone(plugin.getBatteryInfo)
    if (told) return told
    // Without getBattery the optional call ends the whole chain, catch included, and battery is
    // undefined.
    const battery = await (navigator as TellingNavigator).getBattery?.().catch(() => null)
    if (!battery) return { level: -1, isCharging: false }
    // The browser gives a fraction: 0.57 times 100 is slightly below 57, and rounding makes it 57.
    return { level: Math.round(battery.level * 100), isCharging: battery.charging }
  },

  async getNetworkInfo(): Promise<NetworkKind> {
    const type = (navigator as TellingNavigator).connection?.type
    const browser = { connected: navigator.onLine, wifi: type === 'wifi', cellular: type === 'cellular' }
    return (await fromPhone(plugin.getNetworkInfo)) ?? browser
  },
}

/** The level of Android's interfaces, such as 34 for Android 14; null on every other system. */
export async function readAndroidSdkVersion(): Promise<number | null> {
  if (devicePlatform() !== 'android') return null
  // deviceInfo.getInfo would answer a failed call with sdkVersion 0; here the plugin's own error
  // reaches the caller.
  const version = Number((await plugin.getInfo()).sdkVersion)
  if (Number.isInteger(version) && version > 0) return version
  throw new Error('Android SDK version is unavailable')
}
