import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shareLink } from './shareLink'
import { useToast } from './toasts/useToast'

const refusal = (name: string) => () => Promise.reject(new DOMException('', name))
const about = { title: 'Прокол колеса', text: 'Нет домкрата' }
const url = `${location.origin}/responses/7`

const said = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => useToast().clearAll())
afterEach(() => vi.unstubAllGlobals())

it('hands the link to the device', async () => {
  const share = vi.fn()
  vi.stubGlobal('navigator', { share })
  await shareLink('/responses/7', about)
  expect(share).toHaveBeenCalledWith({ ...about, url })
  expect(said()).toEqual([])
})

it.each([
  ['nothing when people think better of it', refusal('AbortError'), true, []],
  ['a copy when the device refuses', refusal('NotAllowedError'), true, ['Ссылка скопирована']],
  ['a copy where nothing can be shared', undefined, true, ['Ссылка скопирована']],
  [
    'that neither has worked',
    refusal('NotAllowedError'),
    false,
    ['Не удалось поделиться или скопировать ссылку'],
  ],
  ['that it could not be copied', undefined, false, ['Не удалось скопировать ссылку']],
])('tells of %s', async (_, share, canCopy, texts) => {
  const writeText = vi.fn(canCopy ? () => Promise.resolve() : refusal('NotAllowedError'))
  vi.stubGlobal('navigator', { ...(share && { share }), clipboard: { writeText } })
  const isCopied = await shareLink('/responses/7', about)
  expect([said(), isCopied]).toEqual([texts, texts[0] === 'Ссылка скопирована'])
  if (isCopied) expect(writeText).toHaveBeenCalledWith(url)
})

it('copies the text as well where that is what matters', async () => {
  const writeText = vi.fn(() => Promise.resolve())
  vi.stubGlobal('navigator', { clipboard: { writeText } })
  await shareLink('/responses/7', about, { copiesText: true })
  expect(writeText).toHaveBeenCalledWith(`Нет домкрата\n${url}`)
  expect(said()).toEqual(['Текст скопирован в буфер'])
})
