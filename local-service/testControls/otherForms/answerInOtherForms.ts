/*
 * Joins the tables of forms into one and, while switched on, rewrites successful JSON replies by
 * the first endpoint that fits. The patterns are built once at load; the switch belongs to each
 * call of the function.
 */
import { parseJson } from '../../../src/lib/unknown'
import type { Service } from '../../service'
import { pathPattern } from '../faults'
import { accountsForms } from './accounts'
import { adminForms } from './admin'
import { callsForms } from './calls'
import { chatsForms } from './chats'
import type { Forms } from './forms'
import { friendsForms } from './friends'
import { profileForms } from './profile'
import { requestsForms } from './requests'

const forms: Forms = {
  ...accountsForms,
  ...adminForms,
  ...callsForms,
  ...chatsForms,
  ...friendsForms,
  ...profileForms,
  ...requestsForms,
}

const endpoints = Object.entries(forms).map(([endpoint, steps]) => {
  const [method, path = ''] = endpoint.split(' ')
  return { method, path: pathPattern(`/api/v1${path}`), steps }
})

/** Lets the service answer, while asked to, as other servers do that the client has to get along with, too. */
export function answerInOtherForms({ app }: Service) {
  let isOn = false

  app.addHook('onSend', async ({ method, url }, reply, payload) => {
    if (!isOn || typeof payload !== 'string' || reply.statusCode >= 300) return payload
    const endpoint = endpoints.find(one => one.method === method && one.path.test(url.split('?')[0]!))
    // An endpoint without other forms keeps its reply as it was.
    if (!endpoint) return payload
    // The old length would no longer fit the rewritten text.
    reply.removeHeader('Content-Length')
    return JSON.stringify(endpoint.steps.reduce<unknown>((said, form) => form(said), parseJson(payload)))
  })

  return (wanted: boolean) => void (isOn = wanted)
}
