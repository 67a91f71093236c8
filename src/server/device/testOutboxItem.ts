import type { OutboxItem } from './offlineQueue'

/** A message that waits to be sent. */
export const testOutboxItem = (fields: Partial<OutboxItem> = {}): OutboxItem => {
  const tempId = fields.tempId ?? 'temp-1'
  return {
    tempId,
    clientMsgId: tempId.replace('temp-', ''),
    ownerUserId: 'anna',
    chatType: 'direct',
    chatId: 'chat',
    content: 'Я на месте',
    createdAt: '2026-12-22T10:00:00.000Z',
    status: 'sending',
    attempts: 0,
    ...fields,
  }
}
