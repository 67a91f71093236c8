/*
 * Tests the settings routes from both ends: what an operator saves, and what drivers and newcomers
 * then get from other routes. A helper wraps one service and its operator into a read and a save,
 * and each save has to carry the version that was read or returned last.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'

/** A service with somebody who may change its settings. */
async function withOperator() {
  const { call, join, administrate } = await serviceForTest()
  const ask = await administrate()
  const read = async () => (await ask('GET', '/admin/settings?contract=4')).body
  // Gives the whole answer, unlike read, since the tests look at the status of refused saves too.
  const save = (expectedVersion: string, settings: object) =>
    ask('PUT', '/admin/settings?contract=4', { expectedVersion, settings })
  return { call, join, read, save }
}

it('does at once as operators say', async () => {
  const { call, join, read, save } = await withOperator()
  const olga = await join('olga')
  const { settings, version } = await read()
  const problemTypes = settings.problemTypes.map((type: { value: string }) => ({
    ...type,
    enabled: type.value !== 'tire',
  }))
  const ask = {
    problem_type: 'tire',
    description: 'Пробито колесо',
    amount: 900,
    latitude: 54,
    longitude: 20,
  }
  // Sends the same request with a few fields replaced and gives only the refusal code.
  const answerTo = async (change: object) =>
    (await olga.call('POST', '/help-requests', { ...ask, ...change })).body.code

  const changed = { registrationOpen: false, assistantRuntimeEnabled: false, problemTypes, maxAmount: 500 }
  const { body: saved } = await save(version, changed)
  expect(saved).toMatchObject({ settings: changed, updatedKeys: Object.keys(changed).sort() })
  expect(await read()).toEqual({ success: true, settings: saved.settings, version: saved.version })

  // The unchanged request breaks two rules, a disabled type and 900 over the limit of 500; the
  // type is what gets reported. The next request switches to an enabled type, so the amount is
  // left as the reason.
  expect(await answerTo({})).toBe('PROBLEM_TYPE_DISABLED')
  expect(await answerTo({ problem_type: 'fuel' })).toBe('AMOUNT_OUT_OF_RANGE')
  const newcomer = {
    email: 'new@kivrel.example',
    phone: '+79000000099',
    password: 'Kivrel2026',
    full_name: 'Новый',
  }
  expect((await call('POST', '/auth/register', { body: newcomer })).body.code).toBe('REGISTRATION_CLOSED')
  expect((await olga.call('GET', '/assistant/status')).body.assistant.operational.available).toBe(false)

  // The first save has replaced the version, so the old one would be refused here. An amount of
  // exactly 500 is within the limit, which leaves the pause as the reason.
  await save(saved.version, { maintenanceMode: true })
  expect(await answerTo({ problem_type: 'fuel', amount: 500 })).toBe('NEW_REQUESTS_PAUSED')
})

it('lets nobody overwrite what they have not seen, nor set what makes no sense', async () => {
  const { read, save } = await withOperator()
  const { version, settings } = await read()
  // The two amounts contradict each other, and the next save names a key that can't be set.
  // Neither refusal uses up the version, so the third save still succeeds with it.
  expect((await save(version, { minAmount: 500, maxAmount: 400 })).status).toBe(400)
  expect((await save(version, { commission: 5 })).status).toBe(400)
  expect((await save(version, { reportsToBlock: 7 })).status).toBe(200)
  expect((await save(version, { reportsToBlock: 9 })).body.code).toBe('SETTINGS_CHANGED')
  expect((await read()).settings).toEqual({ ...settings, reportsToBlock: 7 })
})
