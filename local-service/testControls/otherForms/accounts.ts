/*
 * Lists the other forms of replies about accounts, notifications, new chats and the assistant, by
 * method and path.
 */
import { asRecord } from '../../../src/lib/unknown'
import { bare, inside, renamed, without, wrapped, type Form, type Forms } from './forms'

/** The record that the reply holds, by itself. */
const only =
  (name: string): Form =>
  reply =>
    asRecord(reply)[name]

/**
 * Everything but the id is dropped: `{ chatId: 7 }` becomes `{ success: true, data: { id: 7 } }`.
 */
const newChat: Form = reply => ({ success: true, data: { id: asRecord(reply).chatId } })

/**
 * Steps run from left to right: `only('user')` finds its field because `bare` has taken `data` off
 * before.
 */
export const accountsForms: Forms = {
  'GET /auth/me': [bare, only('user')],
  'POST /auth/refresh': [bare],
  'POST /auth/logout': [inside],
  'POST /auth/verify-email': [inside],
  'GET /notifications': [renamed({ created_at: 'createdAt' })],
  'GET /articles/published': [inside],
  'POST /chats': [newChat],
  'POST /users/*/chat': [without('success', 'otherUser')],
  'GET /assistant/status': [inside],
  'PUT /assistant/preferences': [wrapped],
  'DELETE /assistant/preferences': [wrapped],
  'POST /assistant/voice/session': [wrapped],
}
