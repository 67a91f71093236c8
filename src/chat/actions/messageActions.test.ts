import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { nextTick, reactive, ref } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { provideChat, type Chat } from '../conversation/chat'
import { createMessages } from '../conversation/createMessages'
import { conversationOfAnna, ids, message } from '../conversation/testChat'
import { createActions } from './createActions'
import { createPinned } from './createPinned'
import MessageActions from './MessageActions.vue'

const api = vi.hoisted(() => ({
  toggleReaction: vi.fn(),
  setPinnedMessage: vi.fn(),
  editMessage: vi.fn(),
  deleteMessage: vi.fn(),
}))
vi.mock('@/server/api/apiService', () => ({ apiService: api }))
vi.mock('../conversation/messageCache', () => ({
  messageCache: { moveInto() {}, store() {}, remove() {} },
}))

const HOUR = 60 * 60 * 1000
const young = (id: string, more: ChatMessage = {}) =>
  message(id, 0, { created_at: new Date(Date.now() - HOUR).toISOString(), ...more })

let chat: Chat
let page: VueWrapper
const blocked = ref<{ title: string; text: string } | null>(null)

beforeEach(() => {
  for (const call of Object.values(api)) call.mockReset()
  useToast().clearAll()
  blocked.value = null
  const conversation = { ...conversationOfAnna(), blocked }
  chat = { conversation, messages: createMessages(conversation) } as Chat
  chat.composer = { draft: reactive({ replyTo: null }), focus: vi.fn() as () => void } as Chat['composer']
  chat.sending = { send() {}, retry() {}, cancel: vi.fn(), cancelAll: vi.fn() }
  chat.pinned = createPinned(chat)
  chat.actions = createActions(chat)
  page = mount(
    { components: { MessageActions }, setup: () => provideChat(chat), template: '<MessageActions />' },
    { attachTo: document.body },
  )
})
afterEach(() => {
  page.unmount()
  vi.unstubAllGlobals()
})

const put = (...messages: ChatMessage[]) => messages.forEach(chat.messages.put)
const found = (id: string) => chat.messages.find(id)!
const shown = () => ids(chat.messages.list.value)
const said = () => useToast().toasts.value.map(({ message }) => message)
const inSight = (role: string) => [
  ...document.querySelectorAll<HTMLElement>(`.overlay [role=${role}], .overlay ${role}`),
]
const press = async (name: string) => {
  const control = inSight('button').find(({ textContent }) => textContent!.trim() === name)!
  control.click()
  await flushPromises()
}
async function open(id: string) {
  chat.actions.openMenu(found(id), document.createElement('div'))
  await nextTick()
}

describe('a reaction', () => {
  const liked = (...users: string[]) => [{ emoji: '👍', users, count: users.length }]
  const reactions = () => found('1').reactions ?? []
  let answer: { resolve: (reply: unknown) => void; reject: (error: Error) => void }
  beforeEach(() => {
    api.toggleReaction.mockImplementation(
      () => new Promise((resolve, reject) => (answer = { resolve, reject })),
    )
    put(young('1', { sender_id: 'igor', reactions: liked('igor') }))
  })

  it('shows at once, goes once, and then is what the service says', async () => {
    void chat.actions.react(found('1'), '👍')
    void chat.actions.react(found('1'), '👍')
    expect(reactions()).toEqual(liked('igor', 'anna'))
    answer.resolve({ success: true, reactions: liked('igor', 'olga', 'anna') })
    await flushPromises()
    expect(api.toggleReaction).toHaveBeenCalledExactlyOnceWith('chats', '1', '👍')
    expect(reactions()).toEqual(liked('igor', 'olga', 'anna'))
  })

  it('stays as chosen when the reply tells of none', async () => {
    void chat.actions.react(found('1'), '👍')
    answer.resolve({ success: true, data: [] })
    await flushPromises()
    expect(reactions()).toEqual(liked('igor', 'anna'))
  })

  it('is taken back when it fails, but nothing newer', async () => {
    void chat.actions.react(found('1'), '👍')
    answer.resolve({ success: false })
    await flushPromises()
    expect([reactions(), said()]).toEqual([liked('igor'), ['Не удалось сохранить реакцию']])

    void chat.actions.react(found('1'), '👍')
    chat.messages.change('1', { reactions: liked('olga') })
    answer.reject(new Error())
    await flushPromises()
    expect(reactions()).toEqual(liked('olga'))
  })

  it('has not failed when a live event tells of it and only the answer is lost', async () => {
    void chat.actions.react(found('1'), '👍')
    chat.messages.change('1', { reactions: liked('igor', 'anna') })
    answer.reject(new Error())
    await flushPromises()
    expect([reactions(), said()]).toEqual([liked('igor', 'anna'), []])
  })

  it.each([
    ['older', liked('igor', 'olga'), liked('igor', 'olga', 'anna')],
    ['newer', liked('anna', 'olga'), liked('anna', 'olga')],
  ])('is right when a live event on the way was %s than the reply', async (_, live, expected) => {
    void chat.actions.react(found('1'), '👍')
    chat.messages.change('1', { reactions: live })
    answer.resolve({ success: true, reactions: liked('igor', 'olga', 'anna') })
    await flushPromises()
    expect(reactions()).toEqual(expected)
  })
})

describe('the menu', () => {
  const old = { created_at: new Date(Date.now() - 25 * HOUR).toISOString() }
  const uuid = '0f0f0f0f-0000-4000-8000-00000000000'
  const photo = { content: '', image_url: '/a.jpg', message_type: 'image' as const }
  const unsent = { client_msg_id: 'c', is_sending: true }

  it.each<[string, ChatMessage, string]>([
    [
      'an own text',
      young(`${uuid}1`),
      'Ответить Копировать Переслать Редактировать Закрепить Поделиться Удалить',
    ],
    [
      'one of yesterday',
      young(`${uuid}1`, old),
      'Ответить Копировать Переслать Закрепить Поделиться Удалить',
    ],
    [
      "the other's text",
      young(`${uuid}1`, { sender_id: 'igor' }),
      'Ответить Копировать Переслать Закрепить Поделиться',
    ],
    ['an own photo', young(`${uuid}1`, photo), 'Ответить Переслать Закрепить Удалить'],
    ['a text that is still being sent', young('temp-c', unsent), 'Копировать Поделиться Удалить'],
  ])('offers what is possible with %s', async (_, given, expected) => {
    put(given)
    await open(String(given.id))
    expect(inSight('menuitem').map(({ textContent }) => textContent!.trim())).toEqual(expected.split(' '))
    expect(inSight('menuitemcheckbox')).toHaveLength(given.is_sending ? 0 : 12)
  })

  it('copies and shares where a place is, and not what it is called', async () => {
    const writeText = vi.fn(async () => {})
    vi.stubGlobal('navigator', { clipboard: { writeText } })
    const content = '📍 Моя геолокация'
    put(young('1', { message_type: 'location', content, latitude: '54.7064', longitude: 20.5117 }))
    await open('1')
    await press('Копировать')
    expect(writeText).toHaveBeenCalledExactlyOnceWith('54.706400, 20.511700')

    await open('1')
    await press('Поделиться')
    await flushPromises()
    expect(writeText).toHaveBeenLastCalledWith(expect.stringMatching(/^54.706400, 20.511700\n/))
  })

  it('offers no answer in a closed chat, and goes with its message', async () => {
    blocked.value = { title: '', text: '' }
    put(young('1'))
    await open('1')
    expect(inSight('menuitem').map(({ textContent }) => textContent)).not.toContain('Ответить')
    chat.messages.remove('1')
    await nextTick()
    expect(chat.actions.opened.value).toBeNull()
  })

  it('answers a message that the service has', async () => {
    put(young('1'), young('temp-c', unsent))
    chat.actions.answer(found('temp-c'))
    expect(chat.composer.draft.replyTo).toBeNull()
    await open('1')
    await press('Ответить')
    expect([chat.composer.draft.replyTo, chat.actions.opened.value]).toEqual([found('1'), null])
    expect(chat.composer.focus).toHaveBeenCalledOnce()
  })
})

describe('deleting', () => {
  const confirm = async (id: string) => {
    chat.actions.askToDelete(found(id))
    await nextTick()
    await press('Удалить')
  }
  const alert = () => inSight('alert').map(({ textContent }) => textContent!.trim())

  it.each([
    ['succeeds', () => Promise.resolve({ success: true }), []],
    ['finds it deleted', () => Promise.reject(createHttpError(404)), []],
    ['is refused', () => Promise.resolve({ success: false }), ['1']],
    ['fails', () => Promise.reject(new Error('Network Error')), ['1']],
  ])('takes the message away unless it %s', async (_, reply, left) => {
    put(young('1'))
    chat.pinned.learn({ pinnedMessageId: '1' })
    api.deleteMessage.mockImplementation(reply)
    await confirm('1')
    expect(api.deleteMessage).toHaveBeenCalledExactlyOnceWith('chats', '1')
    expect([shown(), chat.pinned.message.value?.id]).toEqual([left, left[0]])
    expect(alert().join()).toMatch(left.length ? /Не удалось удалить сообщение/ : /^$/)
  })

  it('takes an empty reply for a yes, except where the chat wants to hear it', async () => {
    put(young('1'), young('2'))
    api.deleteMessage.mockResolvedValue({})
    await confirm('1')
    chat.conversation.traits.confirms = 'deletions'
    await confirm('2')
    expect(shown()).toEqual(['2'])
    expect(alert()).toEqual(['Не удалось удалить сообщение. Попробуйте ещё раз.'])
  })

  it.each([
    ['needs no service for a message that never arrived', undefined, 0],
    ['also deletes what has arrived meanwhile', young('7', { client_msg_id: 'c' }), 1],
  ])('%s', async (_, arrived, requests) => {
    put(young('temp-c', { client_msg_id: 'c', is_sending: true }))
    api.deleteMessage.mockResolvedValue({ success: true })
    vi.mocked(chat.sending.cancel).mockImplementation(async ({ id }) =>
      arrived ? chat.messages.put(arrived) : chat.messages.remove(id),
    )
    await confirm('temp-c')
    expect(shown()).toEqual([])
    expect(api.deleteMessage).toHaveBeenCalledTimes(requests)
  })

  it('begins anew with every message', async () => {
    put(young('1'), young('2'), young('3'))
    api.deleteMessage.mockRejectedValueOnce(new Error())
    await confirm('1')
    api.deleteMessage.mockReturnValueOnce(new Promise(() => {}))
    await confirm('2')
    expect(alert()).toEqual([])
    chat.messages.remove('2') // a live event, and the reply never comes
    await nextTick()
    api.deleteMessage.mockResolvedValueOnce({ success: true })
    await confirm('3')
    expect(shown()).toEqual(['1'])
  })
})

describe('editing', () => {
  const field = () => inSight('textarea')[0] as HTMLTextAreaElement
  async function write(text: string) {
    field().value = text
    field().dispatchEvent(new Event('input'))
    await nextTick()
  }
  beforeEach(async () => {
    put(young('1', { content: 'Жду у моста' }))
    await open('1')
    await press('Редактировать')
  })

  it.each<object>([
    { success: true, message: 'Сохранено' },
    { success: true, data: { success: true, message: 'Сохранено' } },
    { success: true, data: { message: { id: '1', content: 'Жду за мостом' } } },
  ])('saves what has changed, also where the clock is slow: %j', async reply => {
    chat.messages.change('1', { updated_at: new Date(Date.now() + HOUR).toISOString() })
    api.editMessage.mockResolvedValue(reply)
    await write(' Жду у моста ')
    await press('Сохранить')
    expect(api.editMessage).not.toHaveBeenCalled()
    await write('Жду за мостом ')
    await press('Сохранить')
    expect(api.editMessage).toHaveBeenCalledExactlyOnceWith('chats', '1', 'Жду за мостом')
    expect(found('1')).toMatchObject({ content: 'Жду за мостом', is_edited: true })
    expect(chat.actions.opened.value).toBeNull()
  })

  it('is done when a live event says so, and leaves alone what has been opened since', async () => {
    let answer = (_: unknown) => {}
    api.editMessage.mockReturnValue(new Promise(resolve => (answer = resolve)))
    await write('Жду за мостом')
    await press('Сохранить')
    chat.messages.edit({ messageId: '1', content: 'Жду за мостом', edited_at: new Date().toISOString() })
    await nextTick()
    expect(chat.actions.opened.value).toBeNull()
    await open('1')
    answer({ success: true })
    await flushPromises()
    expect(chat.actions.opened.value?.step).toBe('menu')
  })

  const tooLate = createHttpError(409, { message: 'Прошло больше суток' })
  it.each([
    ['is refused', () => Promise.reject(tooLate), 'Прошло больше суток'],
    ['brings no yes', async () => ({ data: { id: '1' } }), 'Не удалось сохранить изменения'],
  ])('keeps the text and says why when it %s', async (_, reply, words) => {
    api.editMessage.mockImplementation(reply)
    await write('Жду за мостом')
    await press('Сохранить')
    expect([field().value, inSight('alert')[0]?.textContent]).toEqual([
      'Жду за мостом',
      expect.stringContaining(words),
    ])
    expect(found('1').content).toBe('Жду у моста')
  })

  it('needs no yes in a room of many, where the reply may be the message itself', async () => {
    chat.conversation.traits.confirms = null
    api.editMessage.mockResolvedValue({ id: '1', content: 'Жду за мостом' })
    await write('Жду за мостом')
    await press('Сохранить')
    expect(found('1').content).toBe('Жду за мостом')
  })
})

describe('the pinned message', () => {
  it('is known from the opening of the chat on', () => {
    const record = ref({ pinnedMessageId: '5', pinnedMessage: { id: '5', content: 'Мост закрыт' } })
    const { message } = createPinned({ ...chat, conversation: { ...chat.conversation, record } })
    expect(message.value?.content).toBe('Мост закрыт')
  })

  it('is pinned and unpinned, once at a time', async () => {
    put(young('1'))
    api.setPinnedMessage.mockImplementation(async (_path, _chat, id) => ({ chat: { pinnedMessageId: id } }))
    void chat.pinned.toggle(found('1'))
    await chat.pinned.toggle(found('1'))
    await flushPromises()
    expect(chat.pinned.message.value).toBe(found('1'))
    await chat.pinned.toggle(found('1'))
    expect(chat.pinned.message.value).toBeNull()
    expect(api.setPinnedMessage.mock.calls.map(([, , id]) => id)).toEqual(['1', null])
  })

  it('is pinned when a live event says so, though the answer is lost', async () => {
    put(young('1'))
    api.setPinnedMessage.mockImplementation(async () => {
      chat.pinned.hears.pinnedMessage!({ pinnedMessageId: '1' })
      throw new Error('Network Error')
    })
    await chat.pinned.toggle(found('1'))
    expect(said()).toEqual(['Сообщение закреплено'])
  })

  it('stays as it was when the reply says nothing of it', async () => {
    put(young('1'))
    chat.pinned.learn({ data: { pinned_message_id: 5, pinnedMessage: { id: '5', content: 'Мост закрыт' } } })
    api.setPinnedMessage.mockResolvedValue({ success: true })
    await chat.pinned.toggle(found('1'))
    expect([chat.pinned.message.value?.content, said()]).toEqual([
      'Мост закрыт',
      ['Не удалось изменить закреплённое сообщение'],
    ])
  })

  it('follows its edits and its end also when it is in no loaded page', () => {
    chat.pinned.learn({ pinnedMessageId: '5', pinnedMessage: { id: '5', content: 'Мост закрыт' } })
    chat.pinned.hears.messageEdited!({ messageId: '4', content: 'Другое' })
    chat.pinned.hears.messageEdited!({ messageId: '5', content: 'Мост открыт' })
    expect(chat.pinned.message.value).toMatchObject({ id: '5', content: 'Мост открыт' })
    chat.pinned.hears.messageDeleted!({ messageId: '5' })
    expect(chat.pinned.message.value).toBeNull()
  })
})
