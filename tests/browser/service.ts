import { readFileSync } from 'node:fs'
import type { InferInput } from 'valibot'
import type { RequestConfig } from '../../local-service/config'
import { idOf, type PersonKey } from '../../local-service/demo'
import type { FaultRule } from '../../local-service/testControls/faults'
import type { Arrival } from '../../local-service/testControls/received'
import { startService } from '../../local-service/startService'
import type { Seed } from '../../local-service/seeds'
import type { State } from '../../local-service/state'
import type { changeable } from '../../local-service/testControls/testControls'
import type { ServiceEventName } from '../../src/server/live/events'

/** Collections come as lists of their records. */
type Dump = {
  [Name in keyof State]: State[Name] extends Map<string, infer Item> ? Item[] : State[Name]
}

/** Which of the arrivals are meant. */
type Only = {
  method?: string
  path?: string
  kind?: 'http' | 'socket'
}

type Changeable = (typeof changeable)[number]

/** What a service can show: the application as people get it, or one with the kit and with pages for single parts. */
export const clients = {
  application: process.env.CLIENT_DIR || 'dist',
  // Never an empty name: that is the project itself, which the build of the parts would empty.
  parts: process.env.PARTS_DIR || '.cache/parts',
}

/** What the README has a real server send with the pages, so that every journey tries it. */
const [, policy] = /Content-Security-Policy "(default-src .+)"/.exec(readFileSync('README.md', 'utf8'))!

/** A local service of its own, with the controls that tests steer it by. */
export async function startTestService(client: keyof typeof clients) {
  const { origin, close } = await startService({
    port: 0,
    clientDir: clients[client],
    // Playwright waits for what a page says by `eval`.
    policy: policy!.replace('script-src', "script-src 'unsafe-eval'"),
    testControls: true,
  })

  async function call<Reply>(method: string, path: string, body?: object): Promise<Reply> {
    const response = await fetch(`${origin}/__test/${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: body && JSON.stringify(body),
    })
    const text = await response.text()
    if (!response.ok) throw new Error(`Test control ${method} ${path} gave ${response.status}: ${text}`)
    return JSON.parse(text) as Reply
  }

  return {
    origin,
    close,

    /**
     * Back to the seed: people, friendships and configuration only, or all the demo data, perhaps with a long chat of
     * Anna and Olga (1000 messages unless told otherwise) and 45 more notifications of Anna, or with a crowd (120 people
     * unless told otherwise) and whatever operators find of it.
     */
    reset: (seed: Seed | 'longChat' | 'crowd' = 'accounts', count?: number) =>
      call('POST', 'reset', { seed, [seed === 'crowd' ? 'people' : 'messages']: count }),

    /** Signs a person in. A negative `expiresIn` (seconds) gives an access token that has expired. */
    session: (user: PersonKey, expiresIn?: number) =>
      call<{ user: { id: string }; accessToken: string; refreshToken: string }>('POST', 'session', {
        user,
        expiresIn,
      }),
    adminSession: (admin = 'admin', expiresIn?: number) =>
      call<{ admin: { id: string }; token: string }>('POST', 'session', { admin, expiresIn }),

    /** "expire" refuses the access tokens of now, a refresh still works; "end" ends the sessions. */
    tokens: (action: 'expire' | 'end', user?: PersonKey) => call('POST', 'tokens', { action, user }),

    /** Disturbs the matching replies; gives the function that ends it and lets held replies go. */
    async fault(rule: InferInput<typeof FaultRule>) {
      const { id } = await call<{ id: string }>('POST', 'faults', rule)
      return () => call('DELETE', `faults/${id}`)
    },

    /** Lets so many of a hundred requests have bad luck, the same ones for the same seed; gives the function that ends it. */
    async weather(seed: string, percent: number) {
      await call('POST', 'weather', { seed, percent })
      return () => call('DELETE', 'weather')
    },

    /** From now on it answers in the other forms that the client has to get along with, until it is reset. */
    answerOtherwise: () => call('POST', 'forms'),

    /** Acts on open sockets ("disconnect", "cut") or on coming handshakes ("refuse", "accept"). */
    sockets: (action: 'disconnect' | 'cut' | 'refuse' | 'accept', user?: PersonKey, message?: string) =>
      call('POST', 'sockets', { action, user, message }),

    /** Whose pages hear what happens, by the keys of the demo people. */
    connectedPeople: async () => (await call<{ people: string[] }>('GET', 'sockets')).people,

    emit: (to: PersonKey | 'all', event: ServiceEventName, payload: unknown = {}) =>
      call('POST', 'emit', { to, event, payload }),

    /** What the assistant says to somebody's next questions: members of the usual answer, or the code of a refusal. */
    assistantAnswers: (user: PersonKey, ...answers: (object | { refuse: string })[]) =>
      call('POST', 'assistant', { user, answers }),

    /** Changes the next ticket for a live talk, or how the talk is agreed on; tells all talks an event, or ends them. */
    disturbTalks: (how: { ticket?: object; session?: object; event?: object; close?: true }) =>
      call('POST', 'voice', how),

    state: () => call<Dump>('GET', 'state'),
    /** What it knows of somebody. */
    async user(person: PersonKey) {
      return (await this.state()).users.find(({ id }) => id === idOf(person))!
    },

    /** Merges fields into a record, unchecked and without events. */
    change: (collection: Changeable, id: string, fields: object) =>
      call('PATCH', `state/${collection}/${id}`, fields),
    changeConfig: (fields: Partial<RequestConfig>) => call('PATCH', 'state/config', fields),

    /** What arrived at the service, oldest first. */
    received: (only: Only = {}) => call<Arrival[]>('GET', `received?${new URLSearchParams(only)}`),
    async countReceived(only: Only) {
      return (await this.received(only)).length
    },
    forgetReceived: () => call('DELETE', 'received'),
  }
}

export type TestService = Awaited<ReturnType<typeof startTestService>>
