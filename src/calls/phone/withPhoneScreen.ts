import { isNativeShell } from '@/lib/nativeShell'
import type * as phoneScreen from './phoneScreen'

/** Has the phone's own screen for calls do something. Browsers have none, and never load what belongs to it. */
export const withPhoneScreen = async <Answer>(ask: (screen: typeof phoneScreen) => Answer) =>
  isNativeShell() ? ask(await import('./phoneScreen')) : undefined
