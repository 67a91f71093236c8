/*
 * Checks that a page of messages which was slow to load can be merged into a screen that has
 * changed meanwhile. A load begins with the list shown at that moment; the merge gets the page and
 * the list shown now, and the difference between the two lists tells what happened in between.
 * Deletions can also be recorded outright. The last test plays random orders of events against a
 * small model of the service and compares the outcome.
 */
import { describe, expect, it } from 'vitest'
import {
  applyMessageEdit,
  isPendingLocalMessage,
  mergeServerAndPendingMessages,
  sortMessagesByCreatedAt,
  upsertChatMessage,
  type ChatMessage,
} from './chatMessages'
import { createChatReconciliation } from './chatReconciliation'
import { at, ids, message } from './testMessages'

const [one, two, three] = [message('1', 1), message('2', 2), message('3', 3)]

describe('messages that took long to load', () => {
  it('do not erase what has happened on screen meanwhile', () => {
    const loads = createChatReconciliation()
    const load = loads.begin('chat', [one, two])
    const page = [one, { ...two, content: 'edited elsewhere' }]
    // '1' was shown at the start and is not now, so it counts as deleted although the page has it;
    // '3' has come since and stays although the page lacks it.
    expect(ids(loads.merge(load, page, [two, three]))).toEqual(['2', '3'])
    expect(loads.merge(load, page, [one, two])[1]).toMatchObject({ content: 'edited elsewhere' })
  })

  // The message was written at minute 1, which stands in for a missing edit time: a loaded edit of
  // minute 5 beats that, but one of minute 1 only ties, and a tie leaves the text on screen. The
  // is_read set since the start survives either way.
  it.each([
    ['edited before', { updated_at: at(2) }, { updated_at: at(5) }, 'loaded'],
    ['never edited', {}, { updated_at: at(5) }, 'loaded'],
    ['edited later', { updated_at: at(7) }, { updated_at: at(5) }, 'shown'],
    ['edited at a time that nobody noted', {}, { updated_at: at(1) }, 'shown'],
  ])('keep their text unless the copy on screen has a newer one: %s', (_, shownEdit, loadedEdit, content) => {
    const loads = createChatReconciliation()
    const shown = message('1', 1, { content: 'shown', ...shownEdit })
    const load = loads.begin('chat', [shown])
    const page = [message('1', 1, { content: 'loaded', ...loadedEdit })]
    const merged = loads.merge(load, page, [{ ...shown, is_read: true }])
    expect(merged).toEqual([expect.objectContaining({ content, is_read: true })])
  })

  it('know that a message has arrived while it was still being sent here', () => {
    const loads = createChatReconciliation()
    const load = loads.begin('chat')
    const sending = message('temp-1', 1, { client_msg_id: 'c1', is_sending: true })
    const arrived = message('7', 1, { client_msg_id: 'c1' })
    expect(loads.merge(load, [arrived], [sending])).toEqual([
      expect.objectContaining({ id: '7', is_sending: false }),
    ])
  })

  it('do not take a message for deleted whose two copies have become one', () => {
    const loads = createChatReconciliation()
    const sending = message('temp-1', 1, { client_msg_id: 'c1' })
    // temp-1 vanishes from the screen because it became '7', which now carries its client id.
    // Taking that for a deletion would remove '7' as well.
    const load = loads.begin('chat', [sending, message('7', 1)])
    const confirmed = message('7', 1, { client_msg_id: 'c1' })
    expect(ids(loads.merge(load, [confirmed], [confirmed]))).toEqual(['7'])
  })

  it('remember over a checkpoint what happened before it', () => {
    const loads = createChatReconciliation()
    const load = loads.begin('chat', [one])
    const shown = loads.merge(load, [one], [one, two])
    loads.checkpoint(load, shown, [one, two])
    loads.record('chat', { type: 'delete', messageId: '1' })
    // The list passed in still holds both. '2' stays though the page lacks it, because it came
    // during the load, before the checkpoint; '1' goes by the recorded deletion alone.
    expect(ids(loads.merge(load, [one], shown))).toEqual(['2'])
  })

  it('count no more after a newer load or another chat', () => {
    const loads = createChatReconciliation()
    const first = loads.begin('chat')
    loads.begin('chat')
    expect(loads.isLatest(first)).toBe(false)
    // Being overtaken doesn't end a load: it can still be merged, and the caller has to ask
    // isLatest. Only invalidate makes merge throw.
    expect(ids(loads.merge(first, [one]))).toEqual(['1'])
    loads.invalidate()
    expect(() => loads.merge(first, [])).toThrow('CHAT_RECONCILIATION_SESSION_INACTIVE')
    expect(() => loads.begin('')).toThrow('CHAT_RECONCILIATION_SCOPE_REQUIRED')
  })
})

it('the screen ends with what the service has and what is unsent, in whatever order things happen', () => {
  let seed = 1
  // A fixed seed gives the same sequence in each run, so a failure can be repeated. The first draw
  // is 48271, and 48271 % 8 events is 7: loadEnds, which does nothing yet. An empty list gives
  // undefined, but the seed still moves on.
  const anyOf = <Thing>(things: Thing[]) => things[(seed = (seed * 48271) % 2147483647) % things.length]
  for (let chat = 0; chat < 300; chat++) {
    const loads = createChatReconciliation()
    // One rising counter supplies times, ids and edited texts, so no two of them clash and the
    // service's list stays in order of time.
    let clock = 0
    let service: ChatMessage[] = []
    let screen: ChatMessage[] = []
    const unsent: ChatMessage[] = []
    const confirmations: ChatMessage[] = []
    /** Nobody changes a message before its sender knows that it has arrived. */
    const settled = () => service.filter(({ id }) => !ids(confirmations).includes(id))

    const events = {
      someoneWrites() {
        const written = message(`${++clock}`, clock, { sender_id: 'igor' })
        service = [...service, written]
        screen = upsertChatMessage(screen, written)
      },
      iWrite() {
        const id = `c${++clock}`
        // Five minutes ahead of the service, so the order comes out right only if confirmation
        // replaces this time.
        const wrongClock = at(clock + 5)
        unsent.push(message(`temp-${id}`, clock, { client_msg_id: id, createdAt: wrongClock }))
        screen = sortMessagesByCreatedAt([...screen, unsent.at(-1)!])
      },
      serviceReceives() {
        const sent = unsent.shift()
        if (!sent) return
        const received = message(`${++clock}`, clock, { client_msg_id: sent.client_msg_id })
        service = [...service, received]
        confirmations.push(received)
      },
      confirmationArrives() {
        // Without a confirmation waiting, the empty message has no id and changes nothing.
        screen = upsertChatMessage(screen, confirmations.shift() ?? {})
      },
      someoneEdits() {
        const old = anyOf(settled().filter(({ id }) => ids(screen).includes(id)))
        const edited = { ...old, content: `edited at ${++clock}`, updated_at: at(clock) }
        service = service.map(other => (other === old ? edited : other))
        screen = applyMessageEdit(screen, { message: edited })
      },
      someoneDeletes() {
        const deleted = anyOf(settled())
        service = service.filter(other => other !== deleted)
        screen = screen.filter(({ id }) => id !== deleted?.id)
        loads.record('chat', { type: 'delete', messageId: deleted?.id })
      },
      loadBegins() {
        const load = loads.begin('chat', screen)
        // The page is the service's list as of now, however late the load ends. That holds because
        // the events replace the list and never push into it.
        const page = service
        // The next draw finds this function in place of the idle one. A second load begun before
        // the end takes the place of the first, which then never ends.
        events.loadEnds = () => {
          screen = loads.merge(load, mergeServerAndPendingMessages(page, screen), screen)
          loads.end(load)
          events.loadEnds = () => {}
        }
      },
      loadEnds() {},
    }
    for (let step = 0; step < 40; step++) anyOf(Object.values(events))!()
    // Otherwise the screen could still show a temporary copy of what the service already has.
    while (confirmations.length) events.confirmationArrives()

    const texts = (messages: ChatMessage[]) => messages.map(({ id, content }) => `${id}: ${content}`)
    expect(texts(screen).sort()).toEqual(texts([...service, ...unsent]).sort())
    // Order is compared for confirmed messages only; unsent ones stand by their own wrong clock.
    expect(ids(screen.filter(message => !isPendingLocalMessage(message)))).toEqual(ids(service))
  }
})
