/*
 * Plays both sides of connecting an Instagram or VK account: the routes for a super_admin and the
 * pages on which the channel would ask. Authorize stores a fresh key with a code in
 * state.channelSignIns and returns the address of the asking page, which finds the code by that
 * key. The exchange then takes key and code, removes the entry and sets the flag on the channel,
 * from which connection derives its reply. One loop sets up the routes for both accounts.
 */
import { randomBytes } from 'node:crypto'
import type { FastifyReply } from 'fastify'
import * as v from 'valibot'
import { refusedByCode } from '../../refusal'
import { check } from '../../routes'
import type { Service } from '../../service'
import { channelScopes } from './channel'
import { askingPage, returnPage } from './pages'

const Answer = v.object({ code: v.string(), state: v.string() })
/**
 * Matches what random makes: 32 bytes are 256 bits, and at 6 bits a character base64url needs 43
 * characters without padding.
 */
const Asked = v.object({ state: v.pipe(v.string(), v.regex(/^[\w-]{43}$/)) })

const SIGN_IN_SECONDS = 600
const KEY_MS = 60 * 24 * 3600_000

/** What differs from one channel to the other. `connected` is the member that tells whether an account is there. */
const accounts = {
  instagram: { connected: 'connected', page: '/oauth/authorize', parameters: { client_id: '1234567890' } },
  vk: {
    connected: 'hasAccount',
    page: '/authorize',
    parameters: { client_id: '54321', code_challenge_method: 's256' },
  },
} as const

const random = () => randomBytes(32).toString('base64url')

/** The accounts that administrators connect, and the pages where the channels ask them. */
export function adminChannels({ app, admin, state, settings }: Service) {
  const owners = admin('super_admin')
  // The asking page carries a code that counts once, so a stored copy could show one that is
  // already used.
  const sendPage = (reply: FastifyReply, page: string) =>
    reply.type('text/html; charset=utf-8').header('Cache-Control', 'no-store').send(page)

  for (const account of ['instagram', 'vk'] as const) {
    const path = `/admin/integrations/${account}`
    const { connected, page, parameters } = accounts[account]
    // Looked up at each call, so the routes can be set up before the channels are in the state. By
    // the time of a request the entry has to be there.
    const channel = () => state.channels.get(account)!

    function connection() {
      // For VK the flag is missing until an account is first connected or disconnected.
      const isConnected = channel()[connected] ?? false
      const common = {
        configured: true,
        connected: isConnected,
        needsReauth: false,
        expiresAt: isConnected ? Date.now() + KEY_MS : null,
        scopes: isConnected ? channelScopes[account] : [],
      }
      if (account === 'vk') return { ...common, mode: 'oauth', requestedScopes: channelScopes.vk }
      return {
        ...common,
        profileVerified: isConnected,
        scopesVerified: isConnected,
        username: isConnected ? settings.instagramAccount : null,
        accountType: isConnected ? 'BUSINESS' : null,
      }
    }

    owners('GET', path, connection)
    owners('DELETE', path, () => {
      // Only the flag goes. For VK that is hasAccount, so the channel itself stays connected and
      // can still publish.
      channel()[connected] = false
      return connection()
    })

    // The Origin header decides where the sign-in leads and returns to; the configured origin
    // stands in when there is none.
    owners('POST', `${path}/authorize`, ({ headers: { origin = settings.origin } }) => {
      const key = random()
      state.channelSignIns.set(key, { account, code: random(), until: Date.now() + SIGN_IN_SECONDS * 1000 })
      const query = new URLSearchParams({
        ...parameters,
        ...(account === 'vk' && { code_challenge: random() }),
        redirect_uri: `${origin}/${account}-auth-callback`,
        response_type: 'code',
        scope: channelScopes[account].join(),
        state: key,
      })
      return { auth_url: `${origin}${page}?${query}`, state: key, expires_in: SIGN_IN_SECONDS }
    })

    owners('POST', `${path}/exchange-code`, Answer, ({ input }) => {
      const signIn = state.channelSignIns.get(input.state)
      // Deleted before the checks, so even a wrong code uses up the key and the sign-in has to
      // begin again.
      state.channelSignIns.delete(input.state)
      // An unknown key fails at the first comparison, so the others only run with an entry. The
      // account is compared because both channels share one map.
      if (signIn?.account !== account || signIn.code !== input.code || signIn.until < Date.now()) {
        throw refusedByCode(409, `${account.toUpperCase()}_OAUTH_FLOW_EXPIRED`, 'Подключение истекло')
      }
      channel()[connected] = true
      return connection()
    })

    app.get(page, async ({ query }, reply) => {
      const { state: key } = check(Asked, query)
      // An unknown key still gets a page, with a code that the exchange will refuse. The time
      // limit is left to the exchange too.
      const code = state.channelSignIns.get(key)?.code ?? 'expired'
      return sendPage(reply, askingPage(account, key, code))
    })
    app.get(`/${account}-auth-callback`, async (_request, reply) => sendPage(reply, returnPage(account)))
  }
}
