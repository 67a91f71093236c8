import { effectScope, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { storeAdminSession } from '../../access/adminSession'
import { testSignInReply } from '../../access/testAdmin'
import { formOf } from './articleForm'
import t from './editorTexts'
import { useArticleMedia } from './useArticleMedia'

const chosen = vi.hoisted(() => ({ files: [] as File[] }))
vi.mock('@/phone/chooseFiles', () => ({ chooseFiles: async () => chosen.files }))
const sent = vi.hoisted(() => vi.fn())
vi.mock('../../frame/adminRequest', () => ({ adminRequest: sent }))

const file = (name: string, size = 1) => Object.defineProperty(new File(['x'], name), 'size', { value: size })
const reply = (url: string, thumbnail_url?: string) => async () => ({ url, thumbnail_url })

function open(photos = 0) {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  sent.mockReset()
  const form = ref({
    ...formOf(),
    image_urls: Array.from({ length: photos }, (_, index) => `/uploads/${index}`),
  })
  return { form, ...effectScope().run(() => useArticleMedia(form))! }
}

it.each([
  ['photos', 'news.invalid/a.jpg', 'editor.invalidImageUrl'],
  ['photos', 'javascript:alert(1)', 'editor.invalidImageUrl'],
  ['photos', `https://news.invalid/${'a'.repeat(1000)}`, 'editor.addressTooLong'],
  ['photos', ' HTTPS://news.invalid/a.jpg ', null],
  ['films', 'films/a.mp4', null],
] as const)('takes for %s the address %.40s, or says why not', (kind, address, mistake) => {
  const { form, [kind]: part } = open()
  for (let attempt = 0; attempt < 2; attempt++) {
    part.address.value = address
    expect([part.add(), part.mistake.value]).toEqual([!mistake, mistake ? t(mistake) : ''])
  }
  const added = [...form.value.image_urls, ...form.value.video_urls]
  expect(added).toEqual(mistake ? [] : [address.trim()])
  expect(part.address.value).toBe(mistake ? address : '')
})

it.each([
  ['photos', 8, [file('a'), file('b'), file('c')], t('editor.mediaLimit')],
  ['photos', 0, [file('a'), file('b.jpg', 10_485_761)], t('editor.imageTooLarge', { name: 'b.jpg' })],
  ['films', 0, [file('a', 52_428_801)], t('editor.videoTooLarge')],
] as const)('refuses %s beyond a limit before anything is sent', async (kind, photos, files, mistake) => {
  const { [kind]: part } = open(photos)
  chosen.files = [...files]
  await part.choose()
  expect([part.mistake.value, sent.mock.calls.length]).toEqual([mistake, 0])
})

it('keeps what is there when a file fails, and sends the rest again', async () => {
  const { form, films, uploads } = open()
  chosen.files = [file('a'), file('b')]
  sent.mockImplementationOnce(reply('/a', '/a.jpg')).mockRejectedValueOnce(new Error('cut'))
  await films.choose()
  await vi.waitFor(() => expect(uploads.hasFailed.value).toBe(true))
  expect(form.value.video_urls).toEqual(['/a'])

  sent.mockImplementation(reply('/b', '/b.jpg'))
  uploads.again()
  await vi.waitFor(() => expect(form.value.video_urls).toEqual(['/a', '/b']))
  expect([form.value.video_thumbnail, uploads.hasFailed.value]).toEqual(['/a.jpg', false])
  films.remove(1)
  expect(form.value.video_thumbnail).toBe('/a.jpg')
  films.remove(0)
  expect(form.value).toMatchObject({ video_urls: [], video_thumbnail: '' })
})
