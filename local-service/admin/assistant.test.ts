/*
 * Takes the assistant's routes through designs, contexts, turns and the delivery of answers. open
 * signs somebody in and wraps the calls with their token. Replies go through the parsers from
 * src/admin/assistant, so a reply that they reject fails the test.
 */
import { randomUUID } from 'node:crypto'
import { expect, it } from 'vitest'
import { parseContext, parseDesigns } from '../../src/admin/assistant/assistantContracts'
import { CONTEXT_PATHS, type DesignId } from '../../src/admin/assistant/designs'
import { parseAdminAssistantTurn } from '../../src/admin/assistant/turnContracts'
import { serviceForTest } from '../testing'

async function open(username = 'admin') {
  const service = await serviceForTest()
  const login = { username, password: 'Kivrel-admin-2026' }
  const { token } = (await service.call('POST', '/admin/login', { body: login })).body
  const call = (method: string, path: string, body?: unknown) =>
    service.call(method, `/admin/assistant/${path}`, { token, body })
  // Each question gets a new requestId unless a test passes its own in order to repeat one.
  const ask = (designId: DesignId, responseLocale = 'ru', requestId: string = randomUUID()) =>
    call('POST', 'turn', {
      schema: 'kivrel-admin-assistant-admission-v1',
      requestId,
      designId,
      responseLocale,
    })
  return { ...service, token, call, ask }
}

it('offers what somebody has the right to, and answers from its counters', async () => {
  const { call, ask } = await open()
  const designs = parseDesigns((await call('GET', 'design')).body)
  expect(designs).toHaveLength(6)
  // A design is ready exactly when its context has a path; the others are planned, and asking them
  // gives 409.
  for (const { id, contextOwner, implementationState } of designs) {
    const path = CONTEXT_PATHS[contextOwner]
    expect(implementationState).toBe(path ? 'ready' : 'planned')
    if (!path) expect((await ask(id)).status).toBe(409)
    else {
      parseContext((await call('GET', `context/${path}`)).body, contextOwner)
      const [russian, english] = [(await ask(id)).body, (await ask(id, 'en')).body]
      const textOf = (reply: typeof russian) =>
        parseAdminAssistantTurn(reply, reply.assistant.requestId).result.text
      // A dot doesn't match a line break, so the text needs a capital of the right alphabet first
      // and at least two line breaks.
      expect(textOf(russian)).toMatch(/^[А-Я].*\n.*\n/)
      expect(textOf(english)).toMatch(/^[A-Z].*\n.*\n/)
    }
  }
})

it('keeps from somebody what they have no right to', async () => {
  const { call, ask, state } = await open('nina')
  // This is one design fewer than admin gets. The dashboard is refused both as a context and as a
  // question.
  expect(parseDesigns((await call('GET', 'design')).body)).toHaveLength(5)
  expect((await call('GET', 'context/dashboard')).status).toBe(403)
  expect((await ask('admin.dashboard.summarize')).status).toBe(403)
  const { requestId } = (await ask('admin.requests.summarize')).body.assistant
  ;[...state.admins.values()].find(({ username }) => username === 'nina')!.permissions = {}
  // The turn was her own and the token is the same, yet without permissions it is refused: rights
  // count at the time of the call, not of the login.
  expect((await call('GET', `turn/${requestId}`)).status).toBe(403)
  // The list of designs isn't refused, it just comes back empty.
  expect((await call('GET', 'design')).body).toMatchObject({ capabilities: [], designs: [] })
})

it('answers a question once, and tells where its answer is', async () => {
  const { call, ask, state } = await open()
  const requestId = randomUUID()
  const status = async () => (await call('GET', `turn/${requestId}`)).body.status
  expect(await status()).toBe('not_found')

  const { assistant } = (await ask('admin.reports.summarize', 'ru', requestId)).body
  // The id is used up by the first question, so even the same question again gets 409.
  expect((await ask('admin.reports.summarize', 'ru', requestId)).status).toBe(409)
  // The status is polled because it may take a moment to get there. While the delivery is unknown,
  // the answer can't be resumed.
  await expect.poll(status).toBe('delivery_unknown')
  expect((await call('POST', `turn/${requestId}/resume`, {})).status).toBe(409)

  // Set by hand, since resuming works from ready. It gives back the same answer with the same
  // deliveryId and publishClaimId.
  state.adminTurns.get(requestId)!.status = 'ready'
  expect((await call('POST', `turn/${requestId}/resume`, {})).body.assistant).toEqual(assistant)
  const { deliveryId, publishClaimId } = assistant
  const confirm = (publishClaimId: string) =>
    call('POST', `turn/${requestId}/ack`, { deliveryId, publishClaimId })
  // A wrong claim is refused without using up the delivery, so the right one still confirms it.
  expect((await confirm(randomUUID())).status).toBe(409)
  expect((await confirm(publishClaimId)).body).toMatchObject({ requestId, deliveryId, acknowledged: true })
  expect(await status()).toBe('delivered')
})
