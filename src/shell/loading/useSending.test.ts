import { expect, it, vi } from 'vitest'
import { endEveryRun } from '@/lib/useLatest'
import { createHttpError } from '../errorTexts/apiErrorMessage'
import { setPendingScreen } from '../recovery/pendingScreen'
import { useSending, type SendingRun } from './useSending'

/** Sends whose replies come when the test says so. */
function open() {
  const replies: { resolve: () => void; reject: (failure: unknown) => void }[] = []
  const deliver = vi.fn(
    (_: SendingRun, _offer: string) =>
      new Promise<void>((resolve, reject) => replies.push({ resolve, reject })),
  )
  return { ...useSending(deliver, () => 'Не отправлено'), deliver, replies }
}

it('sends once, however often somebody presses', async () => {
  const { send, onItsWay, isSending, deliver, replies } = open()
  const first = send('first')
  await send('second')
  expect([deliver.mock.calls.length, onItsWay.value]).toEqual([1, 'first'])
  replies[0]!.resolve()
  await first
  expect([isSending.value, onItsWay.value]).toEqual([false, null])
})

it('leads nowhere once somebody is on the way to another screen', async () => {
  const { send, deliver } = open()
  const goTo = (path: string) => setPendingScreen({ path } as never)
  goTo('/map')
  void send('offer')
  const [run] = deliver.mock.lastCall!
  expect(run.mayLead, 'pressed after the link').toBe(true)
  setPendingScreen(null)
  expect(run.mayLead, 'where that has led').toBe(true)
  goTo('/my-chats')
  expect(run.mayLead, 'pressed before the link').toBe(false)
  setPendingScreen(null)
  expect(run.mayLead, 'there by now').toBe(false)
})

it.each([
  ['the words of the service', createHttpError(409, { message: 'Помощь уже выбрана' }), 'Помощь уже выбрана'],
  ['words of its own about a reply that makes no sense', new TypeError('data'), 'Не отправлено'],
])('tells a failure in %s, until the next attempt or another subject', async (_, failure, words) => {
  const { send, end, error, replies } = open()
  for (const goOn of [end, () => void send('offer')]) {
    const attempt = send('offer')
    replies.at(-1)!.reject(failure)
    await attempt
    expect(error.value).toBe(words)
    goOn()
    expect(error.value).toBe('')
  }
})

it.each([
  ['given up', (sending: ReturnType<typeof open>) => sending.end()],
  ['of an earlier sign-in', endEveryRun],
])('is free at once after a step that is %s, and silent about its end', async (_, endIt) => {
  const sending = open()
  const { send, onItsWay, error, replies } = sending
  const old = send('old')
  endIt(sending)
  expect(onItsWay.value).toBe(null)
  void send('new')
  replies[0]!.reject(new Error('Too late'))
  await old
  expect([onItsWay.value, error.value]).toEqual(['new', ''])
})
