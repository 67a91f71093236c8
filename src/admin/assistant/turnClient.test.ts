/*
 * Runs beginTurn and recoverTurn against an in-memory IndexedDB and a stubbed fetch, so that what
 * the device remembers can be compared with what the service has been told. A request goes to the
 * stub, which takes its reply from answers and, unless it is a profile check, logs the step
 * together with the states of the stored records at that moment. A test swaps a reply, lets a
 * question succeed or fail, and then looks at steps, the stored state or the failure. Database,
 * session, replies and log are set up afresh before each test.
 */
import 'fake-indexeddb/auto'
import { beforeEach, expect, it, vi } from 'vitest'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { clearAll } from '@/server/device/deviceDatabase'
import { storeAdminSession } from '../access/adminSession'
import { storeAsOtherTab, testSignInReply } from '../access/testAdmin'
import type { DesignId } from './designs'
import { beginTurn, readStoredTurns, recoverTurn } from './turnClient'

const ID = 'f3c1a2b4-0d5e-4f60-8a7b-9c0d1e2f3a4b'
/**
 * The extra fields are spread last, so a test can replace one or add one: { finishReason: 'length'
 * } keeps the usual text and still breaks the contract. The request id has to be passed in, as the
 * contract takes only an answer to the very question that was asked.
 */
const delivery = (requestId: string, result: object = {}) => ({
  transportVersion: 'admin-assistant-http-delivery.v1',
  requestId,
  deliveryId: ID,
  publishClaimId: ID,
  acknowledgementRequired: true,
  result: { text: 'Всё спокойно', finishReason: 'stop', ...result },
})
const lost = () => {
  throw new TypeError('Failed to fetch')
}

/** What the service answers to each step; a test changes what it is about. */
type Step = (requestId: string) => unknown
let answers: Record<'profile' | 'turn' | 'status' | 'resume' | 'ack', Step>
/** The steps that have arrived, with what the device knew of the question by then. */
let steps: string[]

beforeEach(async () => {
  await clearAll()
  localStorage.clear()
  const { admin, token } = testSignInReply()
  // Without a stored session readStoredTurns gives an empty list, since records are listed by the
  // id of the administrator who is signed in.
  storeAdminSession(token, admin)
  const answer: Step = requestId => ({ surface: 'admin', assistant: delivery(requestId) })
  answers = {
    profile: () => ({ admin }),
    turn: answer,
    status: requestId => ({ surface: 'admin', requestId, status: 'ready' }),
    resume: answer,
    ack: requestId => ({ surface: 'admin', requestId, deliveryId: ID, acknowledged: true }),
  }
  steps = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    // An address that ends in /turn/ID/resume gives the id and "resume"; one that ends in /turn/ID
    // has no action and counts as "status"; a bare /turn doesn't match, so the id stays undefined
    // and the step is "turn".
    const [, id, action = 'status'] = /\/turn\/([^/]+)\/?(\w+)?$/.exec(address) ?? []
    const step = address.endsWith('/profile') ? 'profile' : id ? (action as 'ack') : 'turn'
    // The records are read before the reply is made. So "turn pending" proves that the question
    // was entered before it was sent, and "ack stored" that the answer was kept before its
    // receipt.
    if (step !== 'profile')
      steps.push([step, ...(await readStoredTurns()).map(({ state }) => state)].join(' '))
    const reply = answers[step](id ?? (body ? JSON.parse(String(body)).requestId : ''))
    // A whole Response passes through untouched, which lets a test choose the status. Plain
    // objects get the success flag that the contracts demand.
    return reply instanceof Response ? reply : Response.json({ success: true, ...(reply as object) })
  })
})

const waiting = new AbortController().signal
const begin = (design: DesignId = 'admin.dashboard.summarize', signal = waiting) => beginTurn(design, signal)
/**
 * Turns a rejection into a value and a success into null, so that Promise.all can collect two
 * outcomes without stopping at the first failure.
 */
const failureOf = (work: Promise<unknown>) =>
  work.then(
    () => null,
    (failure: unknown) => failure,
  )
/**
 * Gives an empty string when no record is listed, and puts commas between the states of several.
 */
const state = async () => (await readStoredTurns()).map(({ state }) => state).join()
/** Looks up the one question that there is. */
const recover = async () => recoverTurn((await readStoredTurns())[0]!.requestId, waiting)

it('knows of a question before it is sent, and has its answer before the service hears so', async () => {
  expect(await begin()).toMatchObject({ designId: 'admin.dashboard.summarize', text: 'Всё спокойно' })
  expect(steps).toEqual(['turn pending', 'ack stored'])
  expect(await state()).toBe('acknowledged')
})

it('fetches an answer whose reply was lost, and never asks for it twice', async () => {
  answers.turn = lost
  expect(await failureOf(begin())).toMatchObject({ code: 'ERR_NETWORK' })
  expect(await recover()).toMatchObject({ text: 'Всё спокойно' })
  // The answer is on the device and acknowledged by now. This look therefore costs one status
  // request, with neither resume nor ack after it, and the text comes from the record.
  answers.status = requestId => ({ surface: 'admin', requestId, status: 'delivered' })
  expect(await recover()).toMatchObject({ text: 'Всё спокойно' })
  expect(steps).toEqual([
    'turn pending',
    'status pending',
    'resume pending',
    'ack stored',
    'status acknowledged',
  ])
})

it('makes up for a receipt that was lost', async () => {
  const { ack } = answers
  answers.ack = lost
  await failureOf(begin())
  expect(await state()).toBe('stored')
  answers.ack = ack
  // With an answer in the record, "delivery_unknown" makes recoverTurn repeat the receipt alone.
  // Without one, the same status leads to null, as the next test shows.
  answers.status = requestId => ({ surface: 'admin', requestId, status: 'delivery_unknown' })
  expect(await recover()).toMatchObject({ text: 'Всё спокойно' })
  expect(steps.slice(2)).toEqual(['status stored', 'ack stored'])
})

it.each(['admitted', 'not_found', 'delivery_unknown', 'expired'])(
  'only looks when the service says "%s" of a question without an answer',
  async status => {
    answers.turn = lost
    await failureOf(begin())
    answers.status = requestId => ({ surface: 'admin', requestId, status })
    expect(await recover()).toBeNull()
    expect(steps).toEqual(['turn pending', 'status pending'])
  },
)

// A 429 is a refusal: beginTurn enters the record again with expiresAt equal to createdAt, and it
// is no longer listed. After a 409 or a 503 the service may still have the question, so the record
// has to stay for a later recoverTurn.
it.each([
  [429, ''],
  [409, 'pending'],
  [503, 'pending'],
])('after a reply with status %s knows of "%s"', async (status, known) => {
  answers.turn = () => new Response('{}', { status })
  expect(statusOf(await failureOf(begin()))).toBe(status)
  expect(await state()).toBe(known)
})

// The contract is checked before the answer is entered, so a bad one leaves the record pending.
// The limit is 4000 characters, and a field that the contract doesn't name, such as proposals, is
// enough to refuse the whole reply.
it.each([
  ['of blanks', { text: ' \n ' }],
  ['that breaks off', { finishReason: 'length' }],
  ['of too many letters', { text: 'a'.repeat(4001) }],
  ['with a step to take', { proposals: [] }],
])('takes no answer %s', async (_, result) => {
  answers.turn = requestId => ({ surface: 'admin', assistant: delivery(requestId, result) })
  expect(await failureOf(begin())).toMatchObject({ code: 'ADMIN_ASSISTANT_RESPONSE_INVALID' })
  expect(await state()).toBe('pending')
})

it('keeps the first answer when two windows fetch different ones', async () => {
  answers.turn = lost
  await failureOf(begin())
  const texts = ['Раз', 'Два']
  answers.resume = requestId => ({
    surface: 'admin',
    assistant: delivery(requestId, { text: texts.shift() }),
  })
  // Both look while the record is still pending, so both fetch. The second to enter its answer
  // finds another one stored and fails instead of replacing it.
  const failures = await Promise.all([failureOf(recover()), failureOf(recover())])
  expect(failures).toEqual([
    null,
    expect.objectContaining({ code: 'ADMIN_ASSISTANT_LOCAL_DELIVERY_CONFLICT' }),
  ])
  answers.status = requestId => ({ surface: 'admin', requestId, status: 'delivered' })
  expect(await recover()).toMatchObject({ text: 'Раз' })
})

it('sends and keeps nothing without the right to it, without a connection, or once nobody waits', async () => {
  const { profile } = answers
  answers.profile = () => ({ admin: { ...testSignInReply().admin, role: 'moderator' } })
  expect(statusOf(await failureOf(begin()))).toBe(403)
  answers.profile = lost
  expect(await failureOf(begin())).toMatchObject({ code: 'ERR_NETWORK' })
  const leaving = new AbortController()
  // The abort comes while the session is still being confirmed, before the question is entered.
  answers.profile = requestId => {
    leaving.abort()
    return profile(requestId)
  }
  expect(isCancellationError(await failureOf(begin(undefined, leaving.signal)))).toBe(true)
  answers.profile = profile
  await begin()
  // A log entry names the states of all listed records. Had one of the three failed attempts left
  // its record behind, the first entry would read "turn pending pending".
  expect(steps).toEqual(['turn pending', 'ack stored'])
})

it('keeps no answer that comes after another administrator has signed in', async () => {
  const { turn } = answers
  // The session changes while the question is under way. Nothing can be entered once the token
  // differs from the one the operation began with, so the record keeps its state from before the
  // sending.
  answers.turn = requestId => {
    storeAsOtherTab(testSignInReply())
    return turn(requestId)
  }
  expect(isCancellationError(await failureOf(begin()))).toBe(true)
  expect(await state()).toBe('pending')
})
