import { nativePlugin } from '@/lib/nativeShell'

export interface OtaBundle {
  /** "builtin" is the one that came with the phone's application. */
  id: string
  version?: string
}

/** A bundle comes as it is or inside a record. */
type WithBundle = Partial<OtaBundle> & { bundle?: OtaBundle | null }

export interface OtaEventPayload extends WithBundle {
  percent?: number
  message?: string
  error?: string
}

interface OtaSource {
  url?: string
  version?: string
  checksum?: string
  sessionKey?: string
  /** It needs a newer application of the phone. */
  breaking?: boolean
}

/** Keeps the bundles of the web application on the phone, and chooses the one that is shown. */
interface OtaUpdater {
  addListener(name: string, handler: (payload?: OtaEventPayload | null) => void): Promise<unknown>
  notifyAppReady(): Promise<unknown>
  /** `native` is the version of the phone's application. */
  current(): Promise<WithBundle & { native?: string }>
  getBuiltinVersion(): Promise<{ version?: string }>
  getNextBundle(): Promise<WithBundle | null>
  getLatest(): Promise<OtaSource>
  download(source: OtaSource): Promise<WithBundle>
  next(bundle: { id: string }): Promise<unknown>
  set(bundle: { id: string }): Promise<unknown>
  reload(): Promise<unknown>
  reset(options: { toLastSuccessful: boolean }): Promise<unknown>
  setMultiDelay(options: { delayConditions: { kind: 'date'; value: string }[] }): Promise<unknown>
  cancelDelay(): Promise<unknown>
}

export const updater = nativePlugin<OtaUpdater>('CapacitorUpdater')

export function bundleOf(reply: WithBundle | null | undefined): OtaBundle | null {
  const bundle = reply?.bundle ?? reply
  return bundle?.id ? (bundle as OtaBundle) : null
}

export const isBuiltin = (bundle: OtaBundle) => bundle.id === 'builtin'
