/*
 * Keeps two maps of the shared state: analytics consent by user and push installations by
 * installation id. PUT and PATCH compare the revision sent with the stored one before decide
 * writes the next. Registering a device hands out a credential; afterwards the language can be
 * changed by the account that registered it, and revokePush removes the entry for whoever sends
 * the credential, signed in or not.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { wrongState } from '../refusal'
import type { Service } from '../service'
import type { State } from '../state'

const Consent = v.object({ revision: v.number(), clientId: v.nullish(v.string(), null) })
/**
 * Unknown keys survive this parsing, unlike with v.object, and are stored with the installation.
 */
const Installation = v.looseObject({ installation_id: v.string() })
const PushLocale = v.object({
  installation_id: v.string(),
  notification_locale: v.string(),
  notification_locale_revision: v.number(),
})
const Credential = v.object({ installation_id: v.string(), push_credential: v.string() })

/** What the client asks for and reports around its start. */
export function startUp({ app, route, open, state }: Service) {
  open('GET', '/health', () => ({ status: 'OK', version: '1.0.0', service: 'kivrel-api' }))

  // The one reply without an envelope.
  app.get('/api/v1/app/remote-config', async () => ({}))

  const consentOf = (userId: string) =>
    state.consents.get(userId) ?? { revision: 0, accepted: false, client_id: null }

  /** Each decision raises the revision, so that one made on an older state is refused. */
  function decide(userId: string, accepted: boolean, client_id: string | null) {
    const revision = consentOf(userId).revision + 1
    state.consents.set(userId, { revision, accepted, client_id })
    return { data: { revision, accepted } }
  }

  route('GET', '/analytics-consent', ({ user }) => {
    const { revision, accepted } = consentOf(user.id)
    return { data: { revision, accepted } }
  })

  route('PUT', '/analytics-consent', Consent, ({ user, input }) => {
    // A first PUT sends 0, matches the default and stores 1; the same PUT repeated compares 0 with
    // 1 and is refused.
    if (input.revision !== consentOf(user.id).revision) throw wrongState()
    return decide(user.id, true, input.clientId)
  })

  route('PATCH', '/analytics-consent', Consent, ({ user, input }) => {
    // The client id given with PUT is carried over; one sent here is ignored.
    const { revision, client_id } = consentOf(user.id)
    if (input.revision !== revision) throw wrongState()
    return decide(user.id, true, client_id)
  })

  // Withdrawing needs no revision, so it can't be refused as stale, yet it still raises the number
  // and clears the client id.
  route('DELETE', '/analytics-consent', ({ user }) => decide(user.id, false, null))

  route('POST', '/analytics-consent/helper-activation-completed', v.object({ receipt: v.string() }), () => {})

  open('POST', '/push/client-log', () => {})

  route('POST', '/users/fcm-token', Installation, ({ user, input }) => {
    const push_credential = randomUUID()
    // The spread comes first so that a user_id or push_credential in the body can't replace the
    // real ones. Registering the same installation again overwrites the entry, and its former
    // credential stops working.
    state.pushInstallations.set(input.installation_id, { ...input, user_id: user.id, push_credential })
    return { push_credential }
  })

  route('POST', '/users/push-locale', PushLocale, ({ user, input }) => {
    const installation = state.pushInstallations.get(input.installation_id)
    if (installation?.user_id !== user.id) return
    // Messages may overtake each other, so the newest choice is the one with the highest revision.
    const { notification_locale, notification_locale_revision } = input
    // An equal revision still overwrites; with none stored, 0 is the bar.
    if (notification_locale_revision < (installation.notification_locale_revision ?? 0)) return
    Object.assign(installation, { notification_locale, notification_locale_revision })
  })

  route('DELETE', '/users/fcm-token', Installation, ({ input }) => {
    state.pushInstallations.delete(input.installation_id)
  })

  open('POST', '/push/installations/revoke', ({ input }) => revokePush(state, input))
}

/** Ends the notifications of a device that can name the credential it was given. */
export function revokePush(state: State, sent: unknown) {
  const { success, output } = v.safeParse(Credential, sent)
  if (!success) return
  const installation = state.pushInstallations.get(output.installation_id)
  // An unknown installation gives undefined here, which equals no string that was sent.
  if (installation?.push_credential === output.push_credential) {
    state.pushInstallations.delete(output.installation_id)
  }
}
