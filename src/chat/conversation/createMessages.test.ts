import 'fake-indexeddb/auto'
import { effectScope } from 'vue'
import { beforeEach, describe, expect, it } from 'vitest'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { getMessages } from '@/server/device/chatCache'
import { createMessages } from './createMessages'
import { messageCache } from './messageCache'
import { at, conversationOfAnna, ids, message } from './testChat'

let chats = 0
let conversation: ReturnType<typeof conversationOfAnna>
let messages: ReturnType<typeof createMessages>
beforeEach(() => {
  conversation = conversationOfAnna(`chat ${++chats}`)
  messages = createMessages(conversation)
})
const put = (...copies: ChatMessage[]) => copies.forEach(messages.put)
const shown = () => ids(messages.list.value)

const sending = message('temp-c1', 3, { client_msg_id: 'c1', is_sending: true, upload_progress: 40 })
const arrived = message('7', 3, { client_msg_id: 'c1' })

describe('two copies are one message', () => {
  it.each<[string, ChatMessage, ChatMessage, number]>([
    ['by the id of the service', { id: 7 }, { id: '7', sender_id: 'igor' }, 1],
    ["by the name that the sender's device has given it", sending, { ...arrived, sender: { id: 'anna' } }, 1],
    [
      "but not by a name that somebody else's device has chosen",
      sending,
      { ...arrived, sender_id: 'igor' },
      2,
    ],
    ['but not without any id', { id: '', client_msg_id: '' }, { id: '', client_msg_id: '' }, 0],
  ])('%s', (_, one, other, count) => {
    put(one, other)
    expect(shown()).toHaveLength(count)
  })

  it('even when they stood there as two', () => {
    put(sending, message('7', 2), arrived)
    expect(shown()).toEqual(['7'])
  })
})

describe('what the service confirms', () => {
  it("takes the place of the copy that was being sent, at the service's time", () => {
    put({ ...sending, preview: 'blob:1' }, message('9', 9), { ...arrived, created_at: at(10) })
    expect(shown()).toEqual(['9', '7'])
    expect(messages.find('temp-c1')).toMatchObject({
      id: '7',
      status: 'sent',
      is_sending: false,
      preview: 'blob:1',
      createdAt: at(10),
    })
  })

  it('is out of reach for what is told late of its way', () => {
    put(sending, arrived, sending)
    messages.change('temp-c1', { is_failed: true })
    messages.remove('temp-c1')
    expect(messages.list.value).toMatchObject([{ id: '7', is_sending: false }])
    expect(messages.find('7')!.is_failed).toBeFalsy()
  })
})

it('a copy that was long on its way takes nothing back', () => {
  const known = {
    content: 'edited',
    updated_at: at(5),
    status: 'read',
    is_read: true,
    read_at: at(6),
    reply_to: { id: '1' },
    reactions: [{ emoji: '❤️', count: 1, users: ['igor'] }],
  } as const
  put(message('7', 2, known as unknown as ChatMessage))
  const late = { updated_at: at(2), status: 'sent', is_read: false, read_at: null, reply_to: null } as const
  put(message('7', 2, { ...late, reactions: [] }))
  expect(messages.find('7')).toMatchObject(known)
})

it.each([
  ['an earlier edit', 'old', undefined, { updated_at: at(4) }],
  ['a later edit', 'new', true, { updated_at: at(6) }],
  ['an edit without a time', 'new', true, {}],
])('%s leaves the %s text', (_, content, is_edited, times) => {
  put(message('1', 1, { content: 'old', updated_at: at(5) }))
  messages.edit({ message: { id: '1', content: 'new' }, ...times })
  expect(messages.list.value).toMatchObject([{ id: '1', content }])
  expect(messages.find('1')!.is_edited).toBe(is_edited)
})

it('stands in order of time; of one moment, first what the service has, as it sorts it, then what waits', () => {
  put(message('temp-b', 2), message('temp-a', 2), message('5', 2), message('4', 2), message('9', 1))
  put(message('temp-b', 2, { upload_progress: 50 }))
  expect(shown()).toEqual(['9', '4', '5', 'temp-b', 'temp-a'])
  messages.load().add([message('6', 3), message('x', 0, { created_at: 'soon' }), message('7', 4)])
  expect(shown().slice(-3)).toEqual(['6', 'x', '7'])
})

it('counts what came while a page was on its way, but not twice where that is too short for it', () => {
  const load = messages.load()
  put(message('1', 1), message('2', 2), message('3', 3))
  load.show([message('2', 2)], { total: 2 })
  expect(messages.total.value).toBe(3)
})

describe('the copy on the device', () => {
  const kept = async () => ids(await getMessages(conversation.scope))

  it('follows the list, without what is unsent', async () => {
    put(message('1', 1), message('2', 2), sending)
    messages.change('1', { is_read: true })
    messages.remove('2')
    expect(await getMessages(conversation.scope)).toMatchObject([{ id: '1', is_read: true }])
    put(arrived)
    expect(await kept()).toEqual(['1', '7'])
    expect(ids(createMessages(conversation).list.value)).toEqual(['1', '7'])
  })

  it('does without a deleted message, though its sender hears late that it had arrived', async () => {
    put(arrived)
    messages.remove('7')
    messageCache.put(conversation.scope, arrived)
    put(arrived)
    expect([shown(), await kept()]).toEqual([[], []])
  })

  it('begins with what came together with the chat, unless the page has shown more of it', () => {
    const unseen = conversationOfAnna('never shown')
    for (const chat of [unseen, conversation]) messageCache.begin(chat, [message('1', 1)])
    expect(ids(createMessages(unseen).list.value)).toEqual(['1'])
    expect(ids(createMessages(conversation).list.value)).toEqual([])
  })

  it('is all that stays of a long chat once it is left', () => {
    const screen = effectScope()
    const { load, list } = screen.run(() => createMessages(conversation))!
    load().add(Array.from({ length: 250 }, (_, minute) => message(`${minute}`, minute)))
    expect(list.value).toHaveLength(250)
    screen.stop()
    expect([list.value.length, list.value[0]!.id]).toEqual([200, '50'])
  })

  it('gets what is confirmed after the chat was left, but no change of a message from long ago', async () => {
    messages.load().add([message('old', 1)])
    messages.change('old', { is_read: true })
    messageCache.put(conversation.scope, arrived)
    expect(await kept()).toEqual(['7'])
    expect(ids(createMessages(conversation).list.value)).toEqual(['old', '7'])
  })
})

it('ends with what the service has and what is unsent, in whatever order things happen', () => {
  let seed = 1
  const anyOf = <Thing>(things: Thing[]) => things[(seed = (seed * 48271) % 2147483647) % things.length]
  for (let chat = 0; chat < 300; chat++) {
    messages = createMessages(conversationOfAnna(`random ${chat}`))
    let clock = 0
    let service: ChatMessage[] = []
    /** Messages that no page has brought yet. */
    let older = 100
    const unsent: ChatMessage[] = []
    const confirmations: ChatMessage[] = []
    /** Nobody edits a message before its sender knows that it has arrived. */
    const settled = () => service.filter(({ id }) => !ids(confirmations).includes(id))

    const events = {
      someoneWrites() {
        const written = message(`${++clock}`, clock, { sender_id: 'igor' })
        service = [...service, written]
        put(written)
      },
      iWrite() {
        const id = `c${++clock}`
        const wrongClock = at(clock + 5)
        unsent.push(message(`temp-${id}`, clock, { client_msg_id: id, created_at: wrongClock }))
        put(unsent.at(-1)!)
      },
      serviceReceives() {
        const sent = unsent.shift()
        if (!sent) return
        const received = message(`${++clock}`, clock, { client_msg_id: sent.client_msg_id })
        service = [...service, received]
        confirmations.push(received)
      },
      confirmationArrives() {
        put(confirmations.shift() ?? {})
      },
      someoneEdits() {
        const old = anyOf(settled())
        const edited = { ...old, content: `edited at ${++clock}`, updated_at: at(clock) }
        service = service.map(other => (other === old ? edited : other))
        messages.edit({ message: edited })
      },
      someoneDeletes() {
        const deleted = anyOf(service)
        service = service.filter(other => other !== deleted)
        if (deleted) messages.remove(deleted.id)
      },
      someoneDeletesAnOldOne() {
        if (messages.total.value === null) return
        const id = `old ${older--}`
        messages.remove(id)
        messages.remove(id)
      },
      loadBegins() {
        const load = messages.load()
        const page = service
        events.loadEnds = () => {
          load.show(page, { total: page.length + older })
          events.loadEnds = () => {}
        }
      },
      loadEnds() {},
    }
    for (let step = 0; step < 40; step++) anyOf(Object.values(events))!()
    while (confirmations.length) events.confirmationArrives()

    const texts = (list: readonly ChatMessage[]) => list.map(({ id, content }) => `${id}: ${content}`)
    expect(texts(messages.list.value).sort()).toEqual(texts([...service, ...unsent]).sort())
    expect(ids(messages.list.value.filter(message => !isPendingLocalMessage(message)))).toEqual(ids(service))
    expect(messages.total.value ?? service.length + older).toBe(service.length + older)
  }
})
