import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import type { ChatMessage } from '@/server/device/chatMessages'
import { provideChat, type Chat } from './chat'
import ChatPinnedMessageBanner from './ChatPinnedMessageBanner.vue'
import { message } from './testChat'

it('takes a pinned message away from many only when that is meant, and asks by itself of none', async () => {
  const pinned = { message: ref<ChatMessage | null>(null), isUpdating: ref(false), toggle: vi.fn() }
  const banner = mount(
    {
      setup() {
        provideChat({ conversation: { traits: { showsSenders: true } }, pinned } as unknown as Chat)
        return () => h(ChatPinnedMessageBanner)
      },
    },
    { attachTo: document.body, global: { stubs: { transition: false } } },
  )
  const question = () => document.querySelector('[role=dialog]')
  async function pin(id: string) {
    pinned.message.value = message(id, 1)
    await nextTick()
  }
  const press = () => banner.get('[aria-label="Открепить сообщение"]').trigger('click')

  await pin('Гололёд')
  await press()
  expect(question()).not.toBeNull()
  await pin('Пробка')
  await pin('Гололёд')
  await vi.waitFor(() => expect(question()).toBeNull())

  await press()
  expect(pinned.toggle).not.toHaveBeenCalled()
  question()!.querySelector('form')!.requestSubmit()
  expect(pinned.toggle).toHaveBeenCalledWith(pinned.message.value)
  banner.unmount()
})
