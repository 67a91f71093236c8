import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { expect, it } from 'vitest'
import { writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import type { HistoryLoader } from '../conversation/chat'
import { message } from '../conversation/testChat'
import { timeOfDay } from '../text/messageTime'
import { useScreenReaderAnnouncement } from './useScreenReaderAnnouncement'

it('tells readers of what comes and of what could not go, but not of the history', async () => {
  const list = shallowRef<ChatMessage[]>([])
  const state: HistoryLoader['state'] = ref('loading')
  const announcement = effectScope().run(() =>
    useScreenReaderAnnouncement({ messages: { list }, history: { state } }),
  )!
  async function put(put: ChatMessage) {
    list.value = [...list.value.filter(({ id }) => id !== put.id), put]
    await nextTick()
    return announcement.value
  }
  const igor = { sender: { id: 'igor', full_name: 'Игорь' } }

  expect(await put(message('Здравствуйте', 1, igor))).toBe('')
  state.value = 'ready'
  expect(await put(message('Спасибо', 2, { is_mine: true }))).toBe('')
  const coming = message('Еду', 3, igor)
  expect(await put(coming)).toBe(`Игорь, ${timeOfDay(writtenAt(coming))}, Еду`)

  const mine = (is_failed: boolean) => put(message('Я за мостом', 4, { is_mine: true, is_failed }))
  expect(await mine(true)).toBe('Не отправлено: Я за мостом')
  expect(await mine(false)).toBe('')
  expect(await mine(true)).toBe('Не отправлено: Я за мостом')
})
