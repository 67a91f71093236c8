import { createListeners } from '@/lib/createListeners'
import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import { asRecord, isRecord, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { buildApiUrl, getApiOrigin, resolveApiBaseUrl } from '@/server/apiAddress'
import { settings } from '@/settings'
import { builtInConfig } from './builtInConfig'
import { STORED_CONFIG, STORED_CONFIG_TIME } from './storedConfig'

/** Sections of settings by name; the service may add sections and settings of its own. */
type RemoteConfig = Record<string, unknown>

interface RemoteConfigPlugin {
  fetchConfig(): Promise<{ success?: boolean; config?: unknown; error?: string }>
  getConfig(): Promise<{ config?: unknown }>
  setValue(change: { key: string; value: string }): Promise<unknown>
  addListener(event: 'configUpdated', handler: (config: unknown) => void): Promise<unknown>
}

const ANSWER_MS = 10_000
const plugin = nativePlugin<RemoteConfigPlugin>('RemoteConfig')

const sectionOf = (config: RemoteConfig | null, name: string) =>
  asRecord(config && Object.hasOwn(config, name) ? config[name] : null)

/** Where the service lies is for this build to say, not for what came over the network. */
const withOwnAddresses = (config: RemoteConfig): RemoteConfig => ({
  ...config,
  api: {
    ...sectionOf(config, 'api'),
    baseUrl: resolveApiBaseUrl(),
    socketUrl: (settings.socketUrl || getApiOrigin()).replace(/\/+$/, ''),
  },
})

/** Sections are laid over those that are there, setting by setting; anything else takes the old one's place. */
function merge(config: RemoteConfig, incoming: RemoteConfig): RemoteConfig {
  const changed = Object.entries(incoming).map(([name, value]) => [
    name,
    isRecord(value) ? { ...sectionOf(config, name), ...value } : value,
  ])
  return withOwnAddresses({ ...config, ...Object.fromEntries(changed) })
}

function withValue(config: unknown, [key = '', ...rest]: string[], value: unknown): RemoteConfig {
  const section = asRecord(config)
  return { ...section, [key]: rest.length ? withValue(section[key], rest, value) : value }
}

/** Settings that the service can change without a new build. Nothing here rejects. */
export function createRemoteConfig() {
  let config: RemoteConfig | null = null
  const listeners = createListeners<RemoteConfig>()
  const held = () => config ?? withOwnAddresses(builtInConfig)

  function applyConfig(incoming: unknown) {
    if (isRecord(incoming)) config = merge(held(), incoming)
  }

  function save() {
    localStore.write(STORED_CONFIG, JSON.stringify(config))
    localStore.write(STORED_CONFIG_TIME, String(Date.now()))
  }

  function loadSaved() {
    const saved = parseJson(localStore.read(STORED_CONFIG))
    if (isRecord(saved)) config = merge(builtInConfig, saved)
  }

  async function fetchConfig() {
    try {
      applyConfig(await withDeadline(ANSWER_MS, isNativeShell() ? askPhone : askService))
      save()
      listeners.tell(held())
      return { success: true, config }
    } catch (error) {
      loadSaved()
      return { success: false, error: (error as Error).message }
    }
  }

  function get(path: string, fallback: unknown = null): unknown {
    let value: unknown = config
    for (const key of path.split('.')) {
      if (!isRecord(value) || !Object.hasOwn(value, key)) return fallback
      value = value[key]
    }
    return value ?? fallback
  }

  return {
    /** Null until `init`, which nothing calls in a browser: every reader has a fallback of its own. */
    get config() {
      return config
    },
    applyConfig,
    fetchConfig,
    /** A setting such as "ui.hapticFeedback". */
    get,
    getSection: (name: string) => sectionOf(config, name),

    async init() {
      config = held()
      await fetchConfig()
      if (isNativeShell()) {
        // Not awaited: the bridge never answers when this fails.
        plugin
          .addListener('configUpdated', incoming => {
            applyConfig(incoming)
            listeners.tell(held())
          })
          .catch(() => {})
      }
      return config
    },

    async getConfig() {
      if (isNativeShell()) {
        const reply = await withDeadline(ANSWER_MS, () => plugin.getConfig()).catch(() => null)
        applyConfig(reply?.config)
      }
      return config
    },

    async setValue(path: string, value: unknown) {
      config = withValue(held(), path.split('.'), value)
      save()
      listeners.tell(held())
      if (isNativeShell()) {
        await plugin.setValue({ key: path, value: JSON.stringify(value) }).catch(() => {})
      }
    },

    /** Returns its removal. */
    addListener: listeners.add,
  }
}

async function askPhone(): Promise<unknown> {
  const { success, config, error } = await plugin.fetchConfig()
  if (success !== true || !config) throw new Error(error || 'Remote config unavailable')
  return config
}

async function askService(signal: AbortSignal): Promise<unknown> {
  const headers = { Accept: 'application/json' }
  const reply = await fetch(buildApiUrl('app/remote-config'), { headers, signal })
  if (!reply.ok) throw new Error(`Remote config HTTP ${reply.status}`)
  return reply.json()
}

export const remoteConfig = createRemoteConfig()
