import { expect, it } from 'vitest'
import { settings } from '@/settings'
import { linkify, splitSource, voteLink } from './articleText'

const source = 'Источник: Вести — утро — https://news.invalid/most'

it.each([
  ['after an empty line', `Мост откроют.\n\n${source}`, 'Мост откроют.'],
  ['alone', source, ''],
])('finds the source %s', (_, content, body) => {
  expect(splitSource(content)).toEqual({
    body,
    source: { name: 'Вести — утро', href: 'https://news.invalid/most' },
  })
})

it.each([
  ['on the next line', `Мост откроют.\n${source}`],
  ['that goes on', `Мост откроют.\n\n${source}\n`],
  ['of an open connection', 'Мост откроют.\n\nИсточник: Вести — http://news.invalid/most'],
  ['that hides another address', 'Мост откроют.\n\nИсточник: Вести — https://bank@news.invalid/most'],
])('leaves a source %s in the text', (_, content) =>
  expect(splitSource(content)).toEqual({ body: content, source: null }),
)

const channels = `https://${settings.telegramHost}`
const telegram = `Голосование проходит в Telegram-канале Kivrel: ${channels}`
const vk = 'Голосование проходит в сообществе Kivrel во ВКонтакте: https://vk.invalid'

it.each([
  [`Выбираем.\n${telegram}/kivrel/12`, `${channels}/kivrel/12`, 'openPoll'],
  [`${telegram}/c/123/4`, `${channels}/c/123/4`, 'openPoll'],
  [`Выбираем.\n${vk}/wall-12_34`, 'https://vk.invalid/wall-12_34', 'openVkPoll'],
])('finds the vote in "%s"', (content, href, name) => {
  expect(voteLink({ category: 'project', content })).toEqual({ href, name })
  expect(voteLink({ category: 'news', content })).toBeNull()
})

it.each([
  `${telegram}/kivrel/12\n`,
  `${telegram}/kivrel/012`,
  `${telegram}.example/kivrel/12`,
  `${vk}/wall12_34`,
  `Вот: ${vk}/wall-12_34`,
])('sees no vote in "%s"', content => expect(voteLink({ category: 'project', content })).toBeNull())

/** Links in angle brackets, each with its address. */
const shown = (text: string) =>
  linkify(text)
    .map(({ text, href }) => (href ? `<${text}|${href}>` : text))
    .join('')

it.each([
  ['Смотрите https://a.invalid/x.', 'Смотрите <https://a.invalid/x|https://a.invalid/x>.'],
  ['(HTTP://a.invalid/b_(c)).', '(<HTTP://a.invalid/b_(c)|http://a.invalid/b_(c)>).'],
  ['[памятка](https://a.invalid/b_(c)) здесь', '<памятка|https://a.invalid/b_(c)> здесь'],
  ['[](https://a.invalid)', '[](<https://a.invalid|https://a.invalid/>)'],
  ['«https://a.invalid»', '«https://a.invalid»'],
  ['[x](ftp://a.invalid) https://b.invalid', '[x](ftp://a.invalid) <https://b.invalid|https://b.invalid/>'],
  ['[x](https://a.invalid и дальше', '[x](https://a.invalid и дальше'],
  ['[ ](https://a.invalid)', '[ ](https://a.invalid)'],
  ['xhttps://a.invalid', 'xhttps://a.invalid'],
  ['https://me@a.invalid', 'https://me@a.invalid'],
  ['https://a.invalid/%0ab', 'https://a.invalid/%0ab'],
  ['<b>https://a.invalid</b>', '<b>https://a.invalid</b>'],
  [`https://a.invalid/${'x'.repeat(2048)}`, `https://a.invalid/${'x'.repeat(2048)}`],
  ['', ''],
])('links "%s"', (text, expected) => expect(shown(text)).toBe(expected))

it('ends after 512 links', () => {
  const segments = linkify('https://a.invalid '.repeat(600))
  expect(segments.filter(({ href }) => href)).toHaveLength(512)
  expect(segments.at(-1)!.text).toBe(' ' + 'https://a.invalid '.repeat(88))
})
