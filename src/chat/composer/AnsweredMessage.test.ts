import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { provideChat, type Chat } from '../conversation/chat'
import { message } from '../conversation/testChat'
import AnsweredMessage from './AnsweredMessage.vue'

const question = message('Долго вам ехать?', 10)

it.each<[string, boolean, ChatMessage[], { state?: string; hasOlder?: boolean }]>([
  ['stays while it is there', true, [question, message('Еду', 11)], {}],
  ['stays when the list does not reach back to it', true, [message('Еду', 11)], { hasOlder: true }],
  ['stays until the newest messages are there', true, [], { state: 'loading' }],
  ['goes when it is missing among the others', false, [message('Стою', 9)], { hasOlder: true }],
  ['goes when it was the first of all', false, [message('Еду', 11)], {}],
])('an answered message %s', (_, stays, list, { state = 'ready', hasOlder = false }) => {
  const draft = { text: '', replyTo: question as ChatMessage | null, attachment: null }
  const chat = {
    composer: { draft },
    messages: { list: ref(list), find: (id: string) => list.find(listed => listed.id === id) },
    history: { state: ref(state), hasOlder: ref(hasOlder) },
  } as unknown as Chat
  mount({
    setup() {
      provideChat(chat)
      return () => h(AnsweredMessage, { message: question })
    },
  }).unmount()
  expect(draft.replyTo).toBe(stays ? question : null)
})
