import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import ChatDocumentMessage from './ChatDocumentMessage.vue'
import { documentKind, formatFileSize, safeFileName } from './documentFile'
import { downloadChatDocument } from './downloadChatDocument'

const { phone } = vi.hoisted(() => ({
  phone: { isNative: false, download: vi.fn(), open: vi.fn() },
}))
vi.mock('@/lib/nativeShell', async original => ({
  ...(await original<object>()),
  isNativeShell: () => phone.isNative,
  nativePlugin: () => phone,
}))

it.each([
  ['a/b:c.pdf', 'a_b_c.pdf'],
  ['../../x.html', '.._.._x.html'],
  ['  ', 'document'],
  ['счёт\u0007 за   май', 'счёт_ за май'],
  ['кот\u202Egpj.exe', 'котgpj.exe'],
])('saves %j as %j', (name, safe) => expect(safeFileName(name)).toBe(safe))

it.each([
  [0, 'Файл'],
  ['нет', 'Файл'],
  [1023, '1023 Б'],
  [1024, '1.0 КБ'],
  [1048576, '1.0 МБ'],
])('%s bytes are "%s"', (size, text) => expect(formatFileSize(size)).toBe(text))

it.each([
  ['', 'report.DOCX', 'word'],
  ['application/vnd.ms-excel', 'x', 'sheet'],
  ['', 'archive.7z', 'other'],
])('%s %s is drawn as %s', (mime, name, kind) => expect(documentKind(mime, name)).toBe(kind))

beforeEach(() => {
  phone.isNative = true
  phone.download.mockReset().mockResolvedValue({})
  phone.open.mockReset().mockResolvedValue(undefined)
})
const download = (url: string, mime = '') => downloadChatDocument(url, 'a.pdf', mime)

it.each(['', '/a.pdf', 'javascript:alert(1)', 'blob:https://kivrel.example/1'])(
  'opens nothing at %j',
  async url => {
    await expect(download(url)).rejects.toThrow('HTTP(S)')
    expect(phone.download).not.toHaveBeenCalled()
  },
)

it.each([
  ['application/pdf; charset=utf-8', 'application/pdf'],
  ['text/plain/x', undefined],
  ['', undefined],
])('tells the phone of %j the type %s', async (mime, mimeType) => {
  expect(await download('https://kivrel.example/a', mime)).toBe('started')
  expect(phone.download.mock.calls[0]![0].mimeType).toBe(mimeType)
})

it('leaves a document to the browser of a phone that can’t save it', async () => {
  phone.download.mockRejectedValue(new Error('UNIMPLEMENTED'))
  expect(await download('https://kivrel.example/a')).toBe('external')
  expect(phone.open).toHaveBeenCalledExactlyOnceWith({
    url: 'https://kivrel.example/a',
    windowName: '_system',
  })
})

it.each([
  ['/media/1', false],
  [`${settings.origin}/uploads/1.pdf`, false],
  [`${settings.mediaOrigin}/1.pdf`, false],
  ['https://kivrel.example@elsewhere.example/1.pdf', true],
])('names where the document at %s lies: %s', (url, isNamed) => {
  const card = mount(ChatDocumentMessage, { props: { url, name: 'Договор.pdf', size: 512 } })
  const host = isNamed ? ' с сайта elsewhere.example' : ''
  expect(card.get('button').text()).toBe(`Договор.pdf${host.trim()}512 Б`)
  expect(card.get('button').attributes('aria-label')).toBe(`Скачать документ Договор.pdf${host}`)
})

it.each([
  [false, 'Подготавливаем файл…'],
  [true, '512 Б'],
])('says that a file is being prepared only until it could not be sent (%s)', (isUnsent, detail) => {
  const card = mount(ChatDocumentMessage, { props: { name: 'Договор.pdf', size: 512, isUnsent } })
  expect(card.get('button').text()).toBe(`Договор.pdf${detail}`)
})
