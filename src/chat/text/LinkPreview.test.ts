import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import LinkPreview from './LinkPreview.vue'

const { getLinkPreview } = vi.hoisted(() => ({ getLinkPreview: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: { getLinkPreview } }))

async function show(url: string) {
  const card = mount(LinkPreview, { props: { url } })
  await flushPromises()
  return card.text()
}

it.each([
  ['a title', { success: true, data: { title: 'Мост открыт', siteName: 'Новости' } }, 'Мост открыт', 1],
  ['no title', { success: true, data: {} }, 'Ссылка', 1],
  ['an error in it', { success: true, data: { error: 'NOT_FOUND' } }, 'kivrel.example', 1],
  ['a refusal, and asks again', { success: false }, 'kivrel.example', 2],
  ['no answer', new Error('offline'), 'kivrel.example', 1],
])('shows a reply with %s', async (name, reply, text, requests) => {
  getLinkPreview.mockReset()
  if (reply instanceof Error) getLinkPreview.mockRejectedValue(reply)
  else getLinkPreview.mockResolvedValue(reply)
  const url = `https://kivrel.example/${encodeURIComponent(name)}`
  expect(await show(url)).toContain(text)
  expect(await show(url)).toContain(text)
  expect(getLinkPreview).toHaveBeenCalledTimes(requests)
})
