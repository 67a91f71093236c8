import { afterEach, expect, it, vi } from 'vitest'
import { consumeShareDraft, leaveShareDraft, subscribeShareDraft, type ShareDraft } from './shareDraft'
import {
  buildLocationShareText,
  normalizeSharePayload,
  receiveSharedText,
  registerShareReceiver,
} from './sharedText'

const NOW = 1_800_000_000_000
const minutes = (count: number) => count * 60_000
afterEach(() => vi.useRealTimers())

it.each([
  ['line ends', { text: '\r\nодин\r\nдва\rтри ' }, 'один\nдва\nтри'],
  ['a long text', { text: 'а'.repeat(5000) }, 'а'.repeat(4000)],
  ['a text of just now', { text: 'да', receivedAt: NOW - minutes(9) }, 'да'],
  ['a text without a time', { text: 'да', receivedAt: 'today' }, 'да'],
  ['an old text', { text: 'да', receivedAt: NOW - minutes(11) }, undefined],
  ['an empty text', { text: ' \n' }, undefined],
  ['a file', { uri: 'content://photo' }, undefined],
  ['nothing', null, undefined],
])('takes %s as it should be', (_, payload, text) => {
  vi.useFakeTimers({ now: NOW })
  expect(normalizeSharePayload(payload)?.text).toBe(text)
})

it('hands a text to whoever takes it in', () => {
  const receiver = vi.fn()
  expect(receiveSharedText('текст')).toBe(false)
  const remove = registerShareReceiver(receiver)
  expect(receiveSharedText(' ')).toBe(false)
  expect(receiveSharedText('текст')).toBe(true)
  expect(receiver).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ text: 'текст' }))
  remove()
})

it.each([
  [{ lat: 54.7101234, lng: 20.5 }, ' Мост ', '📍 Мост\nhttps://www.google.com/maps?q=54.710123,20.500000'],
  [{ lat: 91, lng: 20.5 }, 'Мост', null],
  [{ lat: NaN, lng: 20.5 }, 'Мост', null],
  [{ lat: 54.7, lng: 20.5 }, ' ', null],
  [null, 'Мост', null],
])('writes the place %o as a message', (point, label, text) =>
  expect(buildLocationShareText(point, label)).toBe(text),
)

function leave(draft: Partial<ShareDraft> = {}) {
  vi.useFakeTimers({ now: NOW })
  leaveShareDraft({ kind: 'city', chatId: 'kgd', text: 'текст', at: NOW, ...draft })
}

it('keeps a draft for its own chat, which takes it once', () => {
  leave()
  expect([consumeShareDraft('direct', 'kgd'), consumeShareDraft('city', 'msk')]).toEqual(['', ''])
  expect([consumeShareDraft('city', 'kgd'), consumeShareDraft('city', 'kgd')]).toEqual(['текст', ''])
  leave({ kind: 'global', chatId: 'all' })
  expect(consumeShareDraft('global')).toBe('текст')
})

it('forgets a draft after two minutes, and with the sign-in that left it', () => {
  leave()
  vi.setSystemTime(NOW + minutes(2) + 1)
  expect(consumeShareDraft('city', 'kgd')).toBe('')
  leave({ isSessionCurrent: () => false })
  expect(consumeShareDraft('city', 'kgd')).toBe('')
})

it('tells open chats of a draft, also when one of them fails', () => {
  const chat = vi.fn()
  const removals = [subscribeShareDraft(vi.fn().mockThrow(new Error())), subscribeShareDraft(chat)]
  leave()
  removals.forEach(remove => remove())
  leave()
  expect(chat).toHaveBeenCalledOnce()
})
