import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, nextTick, ref } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { provideChat, type Chat } from '../conversation/chat'
import { message } from '../conversation/testChat'
import AnsweredMessage from './AnsweredMessage.vue'

it('an answered message stays until it is deleted', async () => {
  const question = message('Долго вам ехать?', 10)
  const draft = { text: '', replyTo: question as ChatMessage | null, attachment: null }
  const isGone = ref(false)
  const chat = {
    composer: { draft },
    messages: { find() {} },
    history: { isDeleted: () => isGone.value },
  } as unknown as Chat
  const field = mount({
    setup() {
      provideChat(chat)
      return () => h(AnsweredMessage, { message: question })
    },
  })
  expect(draft.replyTo).toBe(question)
  isGone.value = true
  await nextTick()
  expect(draft.replyTo).toBeNull()
  field.unmount()
})
