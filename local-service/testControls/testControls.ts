/*
 * Adds routes under `/__test/` with which a test sets up, disturbs and inspects the running
 * service. Each goes through `control`, which checks the input against a schema before the handler
 * acts on the shared state, tokens, sockets, faults or relay. Arrivals gather in an array that the
 * routes read and empty in place, and handshake rules are consulted at each new connection. The
 * reset route brings these parts back to a fresh start together, so a new part that remembers
 * anything must be reset there too.
 */
import * as v from 'valibot'
import type { ServiceEventName } from '../../src/server/live/events'
import { ownRecord } from '../accounts/people'
import { adminRecord } from '../admin/access/administrator'
import { Scripted } from '../assistant/scripted'
import { plantLongChat } from '../chat/longChat'
import { idOf, keyOf, type PersonKey } from '../demo'
import { invalid, notFound } from '../refusal'
import { check } from '../routes'
import { plant, plantReadNotifications } from '../seeds'
import type { Service } from '../service'
import { emptyState, type User } from '../state'
import { plantCrowd } from './crowd'
import { createFaults, FaultRule, pathPattern } from './faults'
import { answerInOtherForms } from './otherForms'
import { recordArrivals } from './received'
import { createWeather, Weather } from './weather'

const person = v.optional(v.string())
const Seeding = v.strictObject({
  seed: v.optional(v.picklist(['accounts', 'demo', 'longChat', 'crowd']), 'accounts'),
  /** How long the long chat is. */
  messages: v.optional(v.pipe(v.number(), v.integer(), v.minValue(0), v.maxValue(100_000)), 1000),
  /** How many people the crowd has, each with a request. */
  people: v.optional(v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(100_000)), 120),
})
/**
 * Strict objects, so input naming both a user and an admin fits neither, and `'user' in input` is
 * enough to tell them apart. `expiresIn` counts seconds; a negative one gives a token already
 * expired.
 */
const SignIn = v.union([
  v.strictObject({ user: v.string(), expiresIn: v.optional(v.number()) }),
  v.strictObject({ admin: v.string(), expiresIn: v.optional(v.number()) }),
])
const Tokens = v.strictObject({ action: v.picklist(['expire', 'end']), user: person })
const Sockets = v.strictObject({
  action: v.picklist(['disconnect', 'cut', 'refuse', 'accept']),
  user: person,
  message: v.optional(v.string(), 'unauthorized'),
})
/** Any event, as another version of the service might send it. */
const Event = v.strictObject({
  to: v.string(),
  event: v.custom<ServiceEventName>(event => typeof event === 'string'),
  payload: v.optional(v.unknown(), {}),
})
const Filter = v.strictObject({
  method: v.optional(v.string()),
  path: v.optional(v.string()),
  kind: v.optional(v.picklist(['http', 'socket'])),
})
/** What the assistant answers to somebody's next questions, one after another. */
const Answers = v.strictObject({ user: v.string(), answers: v.array(Scripted) })
const Fields = v.record(v.string(), v.unknown())
const Voice = v.strictObject({
  ticket: v.optional(Fields),
  session: v.optional(Fields),
  event: v.optional(Fields),
  close: v.optional(v.boolean()),
})
const Nothing = v.strictObject({})

/** The collections whose records tests can change. */
export const changeable = [
  'users',
  'requests',
  'responses',
  'payments',
  'notifications',
  'admins',
  'mcpTokens',
  'mcpRequests',
  'mapEvents',
  'articles',
  'channels',
  'reports',
  'dashboardBlocks',
  'messages',
  'groupChats',
  'calls',
  'tickets',
  'assistanceCases',
  'casePhotos',
  'assistantSettings',
  'assistantTurns',
  'adminTurns',
] as const

/** What browser tests steer the service by. All of it is under `/__test/` and needs no sign-in. */
export function testControls(service: Service) {
  const { app, state, tokens, live, relay } = service
  const answerOtherwise = answerInOtherForms(service)
  const faults = createFaults(service)
  // Prepends its listener, and so stands ahead of the request listeners added before it.
  const arrivals = recordArrivals(service)
  const handshakes = guardHandshakes(service)

  function control<Schema extends v.GenericSchema>(
    method: 'GET' | 'POST' | 'PATCH' | 'DELETE',
    path: string,
    schema: Schema,
    handler: (input: v.InferOutput<Schema>, params: Record<string, string>) => object | void,
  ) {
    app.route({
      method,
      url: `/__test${path}`,
      handler: async ({ query, body, params }) => {
        // A GET has its input in the query, the others in the body; none at all counts as `{}`,
        // which the schemas' defaults can fill.
        const input = check(schema, (method === 'GET' ? query : body) ?? {})
        return handler(input, params as Record<string, string>) ?? { success: true }
      },
    })
  }

  /** A person by key, or by id when they have registered during the test. */
  function find(name: string): User {
    const user = state.users.get(idOf(name as PersonKey)) ?? state.users.get(name)
    if (!user) throw invalid(`There is no user ${name}`)
    return user
  }

  control('POST', '/reset', Seeding, ({ seed, messages, people }) => {
    faults.reset()
    answerOtherwise(false)
    live.io.disconnectSockets(true)
    // Filled in place, because others hold this very object. Its collections are replaced, so they
    // must be looked up through `state` each time.
    Object.assign(state, emptyState())
    // The long chat and the crowd are built on the demo data: `crowd` plants `demo` first and then
    // its people.
    plant(state, seed === 'accounts' ? seed : 'demo')
    if (seed === 'longChat') {
      plantLongChat(state, messages)
      plantReadNotifications(state)
    }
    if (seed === 'crowd') plantCrowd(state, people)
    // The sessions went with the old state, but admin sign-ins are remembered by the tokens and
    // would outlive it.
    tokens.forget()
    service.forgetSuccesses()
    handshakes.reset()
    relay.reset()
    // Emptied, not replaced: the recorder goes on pushing into this array.
    arrivals.length = 0
  })

  control('POST', '/session', SignIn, input => {
    if ('user' in input) {
      const user = find(input.user)
      return { user: ownRecord(user), ...tokens.signIn(user.id, input.expiresIn) }
    }
    const admin = [...state.admins.values()].find(({ username }) => username === input.admin)
    if (!admin) throw invalid(`There is no administrator ${input.admin}`)
    return { admin: adminRecord(admin), token: tokens.signInAdmin(admin, input.expiresIn) }
  })

  control('POST', '/tokens', Tokens, ({ action, user }) => {
    // Undefined stands for everybody. An unknown name throws in `find`, so a misspelled one cannot
    // spread the action to all.
    const id = user && find(user).id
    // Expiring leaves the sessions alone, so a refresh token still gets a new pair.
    if (action === 'expire') return tokens.expireAccess(id)
    for (const userId of id ? [id] : state.users.keys()) live.endSessions(userId)
  })

  control('POST', '/faults', FaultRule, rule => ({ id: faults.add(rule) }))
  control('DELETE', '/faults', Nothing, () => faults.removeAll())
  control('DELETE', '/faults/:id', Nothing, (_, { id = '' }) => {
    if (!faults.remove(id)) throw notFound()
  })

  control('POST', '/forms', Nothing, () => answerOtherwise(true))
  // Counts begin anew with each posted weather, so the same seed brings the same luck again.
  control('POST', '/weather', Weather, weather => faults.change(createWeather(weather)))
  control('DELETE', '/weather', Nothing, () => faults.change())

  control('POST', '/sockets', Sockets, ({ action, user, message }) => {
    const id = user && find(user).id
    if (action === 'refuse') return handshakes.rule(id, message)
    if (action === 'accept') return handshakes.rule(id, undefined)
    for (const socket of live.io.of('/').sockets.values()) {
      if (id && socket.data.user.id !== id) continue
      // `disconnect` tells the client that the service ended it, after which it does not reconnect
      // by itself; closing the connection underneath looks like a network failure.
      if (action === 'disconnect') socket.disconnect(true)
      else socket.conn.close(true)
    }
  })

  control('GET', '/sockets', Nothing, () => ({
    people: [...live.io.of('/').sockets.values()].map(({ data }) => keyOf(data.user.id)),
  }))

  control('POST', '/emit', Event, ({ to, event, payload }) => {
    if (to === 'all') live.toAll(event, payload as object)
    else live.to(find(to).id, event, payload as object)
  })

  control('POST', '/assistant', Answers, ({ user, answers }) => {
    state.scriptedAnswers.set(find(user).id, answers)
  })
  control('POST', '/voice', Voice, wanted => relay.disturb(wanted))

  // Maps become lists in the order of insertion, each record with its key as `id` unless it has
  // its own. A Buffer of 5 bytes shows as `size: 5`, and the undefined `bytes` drops out of the
  // JSON.
  control('GET', '/state', Nothing, () => {
    // A film would be too long for any text.
    const readable = (record: object) =>
      'bytes' in record && record.bytes instanceof Buffer
        ? { ...record, bytes: undefined, size: record.bytes.length }
        : record
    const collections = Object.entries(state).map(([name, collection]) => [
      name,
      collection instanceof Map
        ? [...collection].map(([id, record]) => ({ id, ...readable(record) }))
        : collection,
    ])
    return Object.fromEntries(collections)
  })
  control('PATCH', '/state/config', Fields, fields => void Object.assign(state.config, fields))
  control('PATCH', '/state/:collection/:id', Fields, (fields, { collection = '', id = '' }) => {
    // Narrows the name to the listed collections, so `sessions` gives not found just as an unknown
    // id does.
    const name = changeable.find(name => name === collection)
    const record = name && state[name].get(id)
    if (!record) throw notFound()
    Object.assign(record, fields)
  })

  // A filter left out lets everything by. Socket messages have neither method nor path:
  // `method=POST` drops them, and a pattern is tried on empty text.
  control('GET', '/received', Filter, ({ method, path, kind }) => {
    const pattern = path && pathPattern(path)
    return arrivals.filter(
      arrival =>
        (!method || arrival.method === method) &&
        (!pattern || pattern.test(arrival.path ?? '')) &&
        (!kind || arrival.kind === kind),
    )
  })
  control('DELETE', '/received', Nothing, () => void arrivals.splice(0))
}

/** Refuses coming handshakes, of everybody or of one user; the last word counts. */
function guardHandshakes({ live }: Service) {
  let forAll: string | undefined
  // An undefined value is a rule too: this user is let in whatever `forAll` says, which is why
  // `has` is asked before `get`.
  const forUser = new Map<string, string | undefined>()

  // Needs `socket.data.user`, so whatever sets it must be registered earlier: Socket.IO runs these
  // in order.
  live.io.use((socket, next) => {
    const { user } = socket.data
    const refusal = forUser.has(user.id) ? forUser.get(user.id) : forAll
    next(refusal === undefined ? undefined : new Error(refusal))
  })

  return {
    /** From now on handshakes are refused with this message, or accepted without one. */
    rule(userId: string | undefined, message: string | undefined) {
      if (userId) forUser.set(userId, message)
      else {
        // A rule for everybody overrides earlier ones for single users: with all refused and
        // `igor` accepted he gets in, until all are refused again.
        forAll = message
        forUser.clear()
      }
    },
    reset() {
      forAll = undefined
      forUser.clear()
    },
  }
}
