import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi, type MockInstance } from 'vitest'
import { apiService } from '@/server/api/apiService'
import type { ChatMessage } from '@/server/device/chatMessages'
import { provideChat, type Chat } from '../conversation/chat'
import { conversationOfAnna, message } from '../conversation/testChat'
import SearchDialog from './SearchDialog.vue'

const reveal = vi.fn(async () => {})
const loadAround = vi.fn(async () => true)
let search: MockInstance<typeof apiService.searchMessages>
let page: VueWrapper

const dialog = () => document.querySelector('[role=dialog]')
const rows = () => [...dialog()!.querySelectorAll<HTMLElement>('.row')]
const found = (...messages: ChatMessage[]) => ({ success: true, data: messages })

beforeEach(async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  search = vi.spyOn(apiService, 'searchMessages').mockResolvedValue(found())
  loadAround.mockResolvedValue(true)
  const chat = { conversation: conversationOfAnna(), history: { loadAround }, view: { reveal } }
  page = mount(
    {
      components: { SearchDialog },
      setup: () => provideChat(chat as unknown as Chat),
      data: () => ({ open: true }),
      template: '<SearchDialog v-model:open="open" />',
    },
    { attachTo: document.body, global: { directives: { 'android-ime-model': {} } } },
  )
  await flushPromises()
})
afterEach(() => {
  page.unmount()
  vi.useRealTimers()
})

async function type(...texts: string[]) {
  const field = dialog()!.querySelector('input')!
  for (const text of texts) {
    field.value = text
    field.dispatchEvent(new Event('input'))
    await vi.advanceTimersByTimeAsync(100)
  }
  await vi.advanceTimersByTimeAsync(250)
}

it('asks once for what has been typed, and shows who wrote it', async () => {
  search.mockResolvedValue(
    found(
      message('1', 1, { content: 'Мост закрыт' }),
      message('2', 2, { sender_id: 'igor', content: '', message_type: 'voice' }),
    ),
  )
  await type('м')
  expect(dialog()!.textContent).toContain('Начните вводить')
  await type('мо', 'мос', ' мост ')
  expect(search.mock.calls.map(([, , query]) => query)).toEqual(['мост'])
  expect(rows().map(row => row.textContent!.replace(/\d\d\.12, \d\d:\d\d/, ': '))).toEqual([
    'Вы: Мост закрыт',
    'Пользователь: Голосовое сообщение',
  ])
})

it('never shows what an older question has found, and says when a search has failed', async () => {
  let answerLate = (_reply: object) => {}
  search.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)))
  search.mockRejectedValueOnce(new Error('Network Error'))
  await type('мост')
  await type('мосты')
  answerLate(found(message('1', 1)))
  await flushPromises()
  expect(rows()).toEqual([])
  expect(dialog()!.textContent).toContain('Не удалось выполнить поиск.')
})

it('goes to the chosen message once it is there', async () => {
  search.mockResolvedValue(found(message('1', 1)))
  await type('мост')
  loadAround.mockResolvedValueOnce(false)
  rows()[0]!.click()
  await flushPromises()
  expect(dialog()!.querySelector('[role=alert]')!.textContent).toContain('контекст не удалось загрузить')
  expect(reveal).not.toHaveBeenCalled()
  await type('мосты')
  expect(dialog()!.querySelector('[role=alert]')).toBeNull()

  rows()[0]!.click()
  await flushPromises()
  expect(page.vm.$data).toEqual({ open: false })
  expect(reveal).toHaveBeenCalledWith('1')
})
