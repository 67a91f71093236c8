import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import LinkPreview from './LinkPreview.vue'

const { getLinkPreview } = vi.hoisted(() => ({ getLinkPreview: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: { getLinkPreview } }))

let comeIntoSight: () => void
beforeEach(
  () =>
    void vi.stubGlobal(
      'IntersectionObserver',
      class {
        observe = () => {}
        disconnect = () => {}
        constructor(tell: (entries: object[]) => void) {
          comeIntoSight = () => tell([{ isIntersecting: true }])
        }
      },
    ),
)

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

it('asks others for pictures only in sight, and doesn’t tell them from where', async () => {
  const [image, favicon] = ['https://elsewhere.example/1.jpg', 'https://elsewhere.example/icon.png']
  getLinkPreview.mockResolvedValue({ success: true, data: { title: 'Мост', image, favicon } })
  const card = mount(LinkPreview, { props: { url: 'https://elsewhere.example/' } })
  await flushPromises()
  expect(card.findAll('img')).toEqual([])
  comeIntoSight()
  await flushPromises()
  expect(card.findAll('img').map(picture => picture.attributes())).toMatchObject([
    { src: image, referrerpolicy: 'no-referrer' },
    { src: favicon, referrerpolicy: 'no-referrer' },
  ])
})
