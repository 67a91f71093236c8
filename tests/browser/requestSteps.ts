import type { PersonKey } from '../../local-service/demo'
import { expect } from './fixtures'
import type { TestService } from './service'

/** Takes a step at the service for somebody whose screen doesn't matter here. */
export async function take<Reply = { data: { id: string } }>(
  service: TestService,
  person: PersonKey,
  path: string,
  body: object = {},
  method = 'POST',
) {
  const { accessToken } = await service.session(person)
  return send<Reply>(service, accessToken, path, body, method)
}

/** The same for an administrator. */
export async function takeAsAdmin(service: TestService, path: string, body: object, method = 'POST') {
  const { token } = await service.adminSession()
  return send(service, token, path, body, method)
}

async function send<Reply>(service: TestService, token: string, path: string, body: object, method: string) {
  const reply = await fetch(`${service.origin}/api/v1${path}`, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  const text = await reply.text()
  expect(reply.ok, `${path}: ${text}`).toBe(true)
  return JSON.parse(text) as Reply
}

export async function askForHelp(service: TestService, person: PersonKey) {
  const description = 'Сел аккумулятор, нужно прикурить'
  const wish = { problem_type: 'battery', description, amount: 700, latitude: 54.71, longitude: 20.51 }
  return (await take(service, person, '/help-requests', wish)).data.id
}

export async function offerHelp(service: TestService, person: PersonKey, requestId: string) {
  const offer = { message: 'Буду через 10 минут' }
  return (await take(service, person, `/requests/${requestId}/responses`, offer)).data.id
}

/** Somebody asks for help, and accepts this helper. */
export async function findHelper(
  service: TestService,
  helper: PersonKey = 'igor',
  requester: PersonKey = 'anna',
) {
  const requestId = await askForHelp(service, requester)
  const responseId = await offerHelp(service, helper, requestId)
  await take(service, requester, `/responses/${responseId}/accept`)
  return { requestId, responseId }
}
