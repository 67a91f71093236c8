/*
 * Exercises consent, push registration and remote configuration through requests made with the
 * helpers of serviceForTest. Consent and configuration are judged by the replies, devices by what
 * is left in state.pushInstallations, since revoke and push-locale return nothing whether they act
 * or not. Order matters inside a test: a later call builds on the revision or the device that
 * earlier ones left.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

it('counts each decision about analytics and refuses one made on an older state', async () => {
  const { call, signIn } = await serviceForTest()
  const token = await signIn('anna')
  const decide = async (method: string, revision?: number) => {
    const { status, body } = await call(method, '/analytics-consent', { token, body: { revision } })
    // A refusal carries no data, so its status stands in for it: 409 for a stale revision.
    return body.data ?? status
  }
  expect((await call('GET', '/analytics-consent', { token })).body.data).toEqual({
    revision: 0,
    accepted: false,
  })
  expect(await decide('PUT', 0)).toEqual({ revision: 1, accepted: true })
  expect(await decide('PUT', 0)).toBe(409)
  expect(await decide('PATCH', 1)).toEqual({ revision: 2, accepted: true })
  expect(await decide('DELETE')).toMatchObject({ accepted: false })
  // The withdrawal above raised the revision from 2 to 3 without asking for one, so 2 is stale
  // now.
  expect(await decide('PUT', 2)).toBe(409)
})

it('lets a device end its notifications without a sign-in, by the credential it was given', async () => {
  const { call, signIn, state } = await serviceForTest()
  const installation = { installation_id: 'phone', platform: 'web' }
  const { body } = await call('POST', '/users/fcm-token', { token: await signIn('anna'), body: installation })
  const revoke = (push_credential: string) =>
    call('POST', '/push/installations/revoke', { body: { ...installation, push_credential } })

  await revoke('guessed')
  expect(state.pushInstallations.has('phone')).toBe(true)
  await revoke(body.push_credential)
  expect(state.pushInstallations.has('phone')).toBe(false)
})

it('writes to a device in the language that was chosen last, whatever arrives last', async () => {
  const { call, signIn, state } = await serviceForTest()
  const [anna, igor] = [await signIn('anna'), await signIn('igor')]
  await call('POST', '/users/fcm-token', { token: anna, body: { installation_id: 'phone' } })
  const choose = (token: string, notification_locale: string, notification_locale_revision: number) =>
    call('POST', '/users/push-locale', {
      token,
      body: { installation_id: 'phone', notification_locale, notification_locale_revision },
    })

  // Revision 2 is stored first; 1 then falls below it, and igor's 3 changes nothing because the
  // phone is registered to anna.
  await choose(anna, 'en', 2)
  await choose(anna, 'ru', 1)
  await choose(igor, 'ru', 3)

  expect(state.pushInstallations.get('phone')).toMatchObject({ notification_locale: 'en' })
})

it('sends the remote configuration without an envelope', async () => {
  const { call } = await serviceForTest()
  expect((await call('GET', '/app/remote-config')).body).toEqual({})
})
