import { nativePlugin } from '@/lib/nativeShell'

interface AppEvents {
  appStateChange: { isActive: boolean }
  appUrlOpen: { url: string }
  backButton: unknown
}

/** What the phone tells of the application as a whole. Only inside the native shell. */
interface AppPlugin {
  addListener<Name extends keyof AppEvents>(
    name: Name,
    handler: (event: AppEvents[Name]) => void,
  ): Promise<{ remove(): Promise<void> }>
  getState(): Promise<{ isActive: boolean }>
  /** The link that has started the application, if one has. */
  getLaunchUrl(): Promise<{ url?: string } | undefined>
  exitApp(): Promise<void>
}

export const appPlugin = nativePlugin<AppPlugin>('App')
