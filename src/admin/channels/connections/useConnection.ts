import { computed, ref, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { withDeadline } from '@/lib/withDeadline'
import { useSending } from '@/shell/loading/useSending'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { leaveForSignIn, parseCallback, takeStoredCallback } from './channelSignIn'
import type { Connection, OAuthProvider } from './oauthProvider'

const reasons = {
  SCOPE_MISSING: 'error.scopes',
  WEB_REQUIRED: 'error.web',
  INVALID_CALLBACK: 'error.callback',
  FLOW_EXPIRED: 'error.callback',
  CONNECTION_CHANGED: 'error.callback',
  NOT_CONFIGURED: 'notConfigured',
  DISABLED: 'notConfigured',
} as const

/** The connection of one account: shown, begun, finished for whoever comes back from the channel, and ended. */
export function useConnection(account: OAuthProvider) {
  const { name, t, seconds } = account
  const connection = shallowRef<Connection>()
  const isAsking = ref(false)

  const { send, onItsWay, error, end } = useSending(
    ({ signal }, step: (signal: AbortSignal) => Promise<unknown>) =>
      withDeadline(seconds * 1000, step, undefined, signal),
    () => t('error.generic'),
    (failure, fallback) => {
      const reason = errorCodeOf(failure).replace(`${name.toUpperCase()}_OAUTH_`, '')
      if (account.ownReasons?.[reason]) return account.ownReasons[reason]()
      return reason in reasons ? t(reasons[reason as keyof typeof reasons]) : fallback
    },
  )

  const ask = (signal: AbortSignal, path = '', options?: { method: 'POST' | 'DELETE'; body?: object }) =>
    adminRequest(`/admin/integrations/${name}${path}`, { ...options, signal, seconds })
  const read = async (signal: AbortSignal) => (connection.value = account.parse(await ask(signal)))

  /** Makes a change. When its reply is lost, the connection itself tells whether it was made. */
  async function change(signal: AbortSignal, ...request: [path: string, options: Parameters<typeof ask>[2]]) {
    const before = connection.value
    try {
      connection.value = account.parse(await ask(signal, ...request))
    } catch (failure) {
      if (!isUnclear(failure) || (await read(signal)).connected === before?.connected) throw failure
    }
  }

  let callback = takeStoredCallback(account)
  const isBack = Boolean(callback)
  /** Whoever has come back over a broken line finishes the connection with the next look. */
  async function look(signal: AbortSignal) {
    await read(signal)
    if (!callback) return
    const taken = callback
    callback = null
    await change(signal, '/exchange-code', { method: 'POST', body: parseCallback(account, taken) })
  }
  async function connect(signal: AbortSignal) {
    leaveForSignIn(account, await ask(signal, '/authorize', { method: 'POST', body: {} }))
    await new Promise(() => {}) // the page is going; when somebody stops it, the time runs out
  }
  /** The question has nothing to do with what has failed before. */
  function askToDisconnect() {
    error.value = ''
    isAsking.value = true
  }
  /** The question closes when the button that takes the focus back can be pressed again. */
  async function disconnect() {
    await send(signal => change(signal, '', { method: 'DELETE' }))
    if (!error.value) isAsking.value = false
  }

  // Browsers may bring the page back as it was left.
  listen(window, 'pageshow', ({ persisted }) => {
    if (!persisted) return
    end()
    void send(look)
  })
  const begun = send(look)

  return {
    /** For somebody who has just come back from the channel: ends when it is known what has come of it. */
    back: isBack && begun,
    connection,
    state: computed(() => {
      const { value } = connection
      if (!value) return t(error.value ? 'unavailable' : 'loading')
      if (account.ownState?.(value)) return account.ownState(value)
      if (!value.configured) return t('notConfigured')
      if (value.needsReauth) return t('reauth')
      return t(value.connected ? 'connected' : 'disconnected')
    }),
    /** The administrator is asked whether the account shall really be disconnected. */
    isAsking,
    /** What the card can do: one thing at a time, by `send`. */
    steps: { look, connect },
    send,
    askToDisconnect,
    disconnect,
    /** The step that is under way. */
    step: onItsWay,
    error,
  }
}
