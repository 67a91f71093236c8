/*
 * Exports an empty table: no chats route has another form.
 */
import type { Forms } from './forms'

export const chatsForms: Forms = {}
