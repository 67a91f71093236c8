/*
 * Plays through editorial runs and their cadence by way of the admin routes, setting channel
 * outcomes directly in the state. A run is begun with a request id chosen by the caller and then
 * looked at by that id. Looking is part of the process: each of the first two looks finds the run
 * one step further, from generating over reserved to its outcome.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const path = '/admin/project-editorial'
const [first, second] = [1, 2].map(n => `00000000-0000-4000-8000-00000000000${n}`)

it('writes one article a day, however often it is asked for, and tells how each channel takes it', async () => {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate()
  const begin = async (requestId = first) => (await ask('POST', `${path}/runs`, { requestId })).body
  const look = async (requestId = first) => (await ask('GET', `${path}/runs/${requestId}`)).body
  const before = state.articles.size
  // VK will leave its result open, and Instagram is connected but paused, so the published run
  // below shows three different delivery states at once.
  state.channels.get('vk')!.outcome = 'uncertain'
  state.channels.get('instagram')!.connected = true
  Object.assign(state.config.instagram, { projectAiEnabled: true, paused: true })

  expect(await look()).toMatchObject({ state: 'not_found', reason: null })
  state.config.projectEditorialEnabled = false
  // A refusal while disabled uses up neither the id nor the day: the same id succeeds two lines
  // further down.
  expect(await begin()).toMatchObject({ state: 'not_found', reason: 'disabled' })
  state.config.projectEditorialEnabled = true
  expect(await begin()).toMatchObject({ state: 'generating', articleId: null, deliveries: {} })
  expect(await begin(second)).toMatchObject({ state: 'not_found', reason: 'daily_limit' })
  expect(await look()).toMatchObject({ state: 'reserved', deliveries: { telegram: { state: 'pending' } } })
  // The second look completes the run. It counts as published although VK is uncertain and
  // Instagram still pending.
  const published = await look()
  expect(published).toMatchObject({
    state: 'published',
    deliveries: {
      telegram: { state: 'sent' },
      vk: { state: 'uncertain' },
      max: { state: 'sent' },
      instagram: { state: 'pending' },
    },
  })
  // Beginning again with the same id returns the finished run unchanged, so a repeated request
  // creates no second article.
  expect(await begin()).toEqual(published)
  expect(state.articles.size).toBe(before + 1)
  expect(state.articles.get(String(published.articleId))).toMatchObject({
    category: 'project',
    status: 'published',
    published_to_telegram: true,
  })
})

// With every channel giving the same outcome, the state of the run follows from it; 'retryable'
// leaves it at 'reserved'.
it.each([
  ['retryable', 'reserved'],
  ['uncertain', 'uncertain'],
  ['sent', 'published'],
] as const)('calls an article that every channel says is %s %s', async (outcome, expected) => {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate()
  for (const channel of state.channels.values()) channel.outcome = outcome
  await ask('POST', `${path}/runs`, { requestId: first })
  // The answer is ignored: this look only moves the run on, so that the next one finds the
  // outcome.
  await ask('GET', `${path}/runs/${first}`)
  const { body } = await ask('GET', `${path}/runs/${first}`)
  expect(body.state).toBe(expected)
  state.articles.delete(String(body.articleId))
  // A run whose article has gone from the state reports itself as cancelled.
  expect((await ask('GET', `${path}/runs/${first}`)).body.state).toBe('cancelled')
})

it('lets only whoever has read the cadence change it', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate()
  const read = (await ask('GET', `${path}/cadence`)).body
  expect(read).toEqual({ success: true, mode: 'conservative', revision: 'none' })
  const change = { mode: 'regular', revision: read.revision }
  expect((await ask('PUT', `${path}/cadence`, change)).body.mode).toBe('regular')
  // Sends the same revision a second time. The first change made it out of date, so this one is
  // refused instead of overwriting it.
  const late = await ask('PUT', `${path}/cadence`, change)
  expect([late.status, late.body.error]).toEqual([409, 'PROJECT_EDITORIAL_CADENCE_CONFLICT'])
  expect((await (await administrate('kirill'))('GET', `${path}/cadence`)).status).toBe(403)
})
