/*
 * Pins down when two copies count as one message and what is left when they meet. A message starts
 * here as a copy with a temporary id and a client id; the service's copy has an id of its own, so
 * the client id is what ties the two together. The tests follow that pair through confirmation,
 * merging, sorting and edits.
 */
import { describe, expect, it } from 'vitest'
import {
  applyMessageEdit,
  isSameChatMessage,
  mergeServerAndPendingMessages,
  sortMessagesByCreatedAt,
  upsertChatMessage,
  type ChatMessage,
} from './chatMessages'
import { at, ids, message } from './testMessages'

const sending = message('temp-1', 3, {
  client_msg_id: 'c1',
  createdAt: at(3),
  is_sending: true,
  upload_progress: 40,
  local: 'kept',
})

const answer = { id: '7', client_msg_id: 'c1' }
// Ids match across number and text, and empty ones match nothing. A client id counts only within
// one sender, whichever field names the sender; is_mine: false is enough to tell two apart.
it.each<[string, ChatMessage, ChatMessage, boolean]>([
  ['one id', { id: 7 }, { id: '7', sender_id: 'igor' }, true],
  ['no ids', { id: '', client_msg_id: '' }, { id: '', client_msg_id: '' }, false],
  ["one id of the sender's", sending, { ...answer, sender: { id: 'anna' } }, true],
  ['the same id of two senders', sending, { ...answer, userId: 'igor' }, false],
  ["the same id, one of them somebody else's", sending, { ...answer, is_mine: false }, false],
])('tells whether two copies with %s are one message', (_, one, other, same) => {
  expect(isSameChatMessage(one, other)).toBe(same)
})

describe('a message that the service confirms', () => {
  it("takes the place of the copy that was being sent, at the service's time", () => {
    // The sending copy says minute 3 in createdAt, which writtenAt reads before created_at. Were
    // it to outlive the confirmation, '7' would stand before '9' in spite of its minute 10.
    const list = upsertChatMessage([sending, message('9', 9)], message('7', 10, { client_msg_id: 'c1' }))
    expect(ids(list)).toEqual(['9', '7'])
    expect(list[1]).toMatchObject({ is_sending: false, upload_progress: 100, local: 'kept' })
  })

  it('leaves one copy where there were two', () => {
    const list = upsertChatMessage([message('7', 2), sending], message('7', 2, { client_msg_id: 'c1' }))
    expect(ids(list)).toEqual(['7'])
  })

  it('leaves the text of a later edit when its confirmation was long on its way', () => {
    const edited = message('7', 2, { content: 'edited', updated_at: at(5) })
    // The known edit of minute 5 is later than this copy's minute 2, so text and edit marks stay,
    // while is_read is taken from either copy.
    const list = upsertChatMessage([edited], message('7', 2, { updated_at: at(2), is_read: true }))
    expect(list).toMatchObject([{ content: 'edited', updated_at: at(5), is_read: true }])
  })

  it('changes nothing without an id', () => {
    const list = [sending]
    expect(upsertChatMessage(list, { content: 'x' })).toBe(list)
  })
})

it("keeps what is unsent beside the service's list, and drops what the service has dropped", () => {
  const unsent = message('temp-2', 4, { is_failed: true, client_msg_id: 'c2' })
  // 'gone' has an ordinary id that the service no longer lists, so it goes. The sending copy is
  // '7' by its client id, and temp-3 shares one with temp-2, so a single copy of the two remains.
  const merged = mergeServerAndPendingMessages(
    [message('1', 1), message('1', 1), message('7', 2, { client_msg_id: 'c1' })],
    [message('gone', 2), sending, unsent, { ...unsent, id: 'temp-3' }],
  )
  expect(ids(merged)).toEqual(['1', '7', 'temp-2'])
  // The list that the device has kept stands in for the service's: what failed still has to be seen as failed.
  expect(mergeServerAndPendingMessages(merged, [])).toEqual(merged)
})

it('puts a message without a readable time behind the one before it', () => {
  // NaN can't be ordered, so 'x' goes by its neighbour: it follows 'b' even when 'c', of minute 5,
  // moves ahead of both.
  const unreadable = message('x', 0, { created_at: 'soon' })
  expect(
    ids(sortMessagesByCreatedAt([message('a', 1), message('b', 10), unreadable, message('c', 5)])),
  ).toEqual(['a', 'c', 'b', 'x'])
})

// Measured against the known edit of minute 5: minute 4 loses, minute 6 wins, and a missing time
// wins too, since no comparison with NaN is true.
it.each([
  ['an earlier edit', 'old', { updated_at: at(4) }],
  ['a later edit', 'new', { updated_at: at(6) }],
  ['an edit without a time', 'new', {}],
])('%s leaves the %s text', (_, content, times) => {
  const list = [message('1', 1, { content: 'old', updated_at: at(5) })]
  const edited = applyMessageEdit(list, { message: { id: '1', content: 'new' }, ...times })
  expect(edited[0]).toMatchObject({ id: '1', content })
  expect(edited === list).toBe(content === 'old')
})
