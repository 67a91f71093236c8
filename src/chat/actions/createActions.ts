import type { Actions, Chat } from '../conversation/chat'

/** What people can do with a message. */
export function createActions({ composer }: Chat): Actions {
  return {
    openMenu() {},
    answer(message) {
      composer.draft.replyTo = message
      composer.focus()
    },
    react() {},
    askToDelete() {},
  }
}
