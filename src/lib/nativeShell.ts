import { Capacitor, registerPlugin } from '@capacitor/core'

/** Whether the page runs inside the phone's own application rather than in a browser. */
export const isNativeShell = () => Capacitor.isNativePlatform()

/** "android", "ios" or "web". */
export const devicePlatform = () => Capacitor.getPlatform()

const plugins = new Map<string, object>()

/**
 * A plugin of the phone's application. Where it or an operation is missing, the call rejects with the code
 * "UNIMPLEMENTED". The plugin answers to every name with a function, `then` included: never await the plugin
 * itself and never return it from an async function.
 */
export function nativePlugin<Plugin extends object>(name: string): Plugin {
  if (!plugins.has(name)) plugins.set(name, registerPlugin<Plugin>(name))
  return plugins.get(name) as Plugin
}

export const hasNativePlugin = (name: string) => isNativeShell() && Capacitor.isPluginAvailable(name)
