import { expect, it } from 'vitest'
import { extractChatId, forwardedFromLabel, isForwardableMessage } from './forwarding'

const id = '0A0B0C0D-1111-4222-8333-444455556666'

it.each([
  ['a sent text', { id }, true],
  ['a picture', { id, message_type: ' Image ', status: 'read' }, true],
  ['a message without a number of the service', { id: 'temp-1' }, false],
  ['a message with another sort of id', { id: id.replace('-4', '-1') }, false],
  ['a queued message', { id, status: ' Queued' }, false],
  ['a deleted message', { id, is_deleted: true }, false],
  ['a notice', { id, type: 'system' }, false],
  ['nothing', null, false],
])('forwards %s or not', (_, message, forwardable) => expect(isForwardableMessage(message)).toBe(forwardable))

it.each([
  [{ kind: 'city', author: { fullName: ' Анна ' } }, 'Переслано из городского чата от Анна'],
  [{ kind: 'direct' }, 'Переслано из личного чата от пользователя'],
  [{ kind: 'channel', author: { fullName: 'Анна' } }, 'Переслано от Анна'],
  [undefined, ''],
])('says where %o comes from', (source, label) => expect(forwardedFromLabel(source)).toBe(label))

it.each([
  [{ chatId: ' 7 ' }, '7'],
  [{ chatId: '', chat: { id: 8 } }, '8'],
  [{ data: { chat: { id: 'nine' } } }, 'nine'],
  [{ success: true, data: { id: 'ten' } }, 'ten'],
  [{ data: [{ chatId: '7' }] }, null],
  [null, null],
])('finds the id of the chat in %o', (reply, id) => expect(extractChatId(reply)).toBe(id))
