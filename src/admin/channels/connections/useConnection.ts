import { computed, ref, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import type { Run } from '@/lib/useLatest'
import { asRecord } from '@/lib/unknown'
import { useSending } from '@/shell/loading/useSending'
import { errorCodeOf, isUnclear } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import type { ChannelAccount, Connection } from './channelAccount'
import { checkCallback, leaveForSignIn, takeCallback } from './channelSignIn'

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
export function useConnection(account: ChannelAccount) {
  const { name, t, seconds } = account
  const connection = shallowRef<Connection>()
  const isAsking = ref(false)

  const { send, onItsWay, error, end } = useSending(
    (run, step: (run: Run) => Promise<unknown>) => step(run),
    () => t('error.generic'),
    (failure, fallback) => {
      const code = errorCodeOf(failure) || String(asRecord(failure).code)
      const reason = code.replace(`${name.toUpperCase()}_OAUTH_`, '')
      if (account.ownReasons?.[reason]) return account.ownReasons[reason]()
      return reason in reasons ? t(reasons[reason as keyof typeof reasons]) : fallback
    },
  )

  const ask = ({ signal }: Run, path = '', options?: { method: 'POST' | 'DELETE'; body?: object }) =>
    adminRequest(`/admin/integrations/${name}${path}`, { ...options, signal, seconds })
  const read = async (run: Run) => (connection.value = account.parse(await ask(run)))

  /** Makes a change. When its reply is lost, the connection itself tells whether it was made. */
  async function change(run: Run, ...request: [path: string, options: Parameters<typeof ask>[2]]) {
    const before = connection.value
    try {
      connection.value = account.parse(await ask(run, ...request))
    } catch (failure) {
      if (!isUnclear(failure) || (await read(run)).connected === before?.connected) throw failure
    }
  }

  let callback = takeCallback(account)
  const isBack = Boolean(callback)
  /** Whoever has come back over a broken line finishes the connection with the next look. */
  async function look(run: Run) {
    await read(run)
    if (!callback) return
    const taken = callback
    callback = null
    await change(run, '/exchange-code', { method: 'POST', body: checkCallback(account, taken) })
  }
  async function connect(run: Run) {
    leaveForSignIn(account, await ask(run, '/authorize', { method: 'POST', body: {} }))
    await pause(seconds * 1000, run.signal) // the page is going, unless somebody stops it
  }
  /** The question has nothing to do with what has failed before. */
  function askToDisconnect() {
    error.value = ''
    isAsking.value = true
  }
  /** The question closes when the button that takes the focus back can be pressed again. */
  async function disconnect() {
    await send(run => change(run, '', { method: 'DELETE' }))
    if (!error.value) isAsking.value = false
  }

  // Browsers may bring the page back as it was left.
  listen(window, 'pageshow', ({ persisted }) => persisted && end())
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
