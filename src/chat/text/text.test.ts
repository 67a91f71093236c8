import { expect, it } from 'vitest'
import { extractPreviewLinks } from './links'
import { messageParts, type TextPart } from './messageParts'

const shown = (parts: TextPart[]): string =>
  parts
    .map(part => {
      if (typeof part === 'string') return part
      return `<${part.tag}${part.href ? ` ${part.href}` : ''}>${shown(part.parts)}</>`
    })
    .join('')
const marked = (text: string) => shown(messageParts(text, true))

it.each([
  ['**два** и *один*', '<strong>два</> и <strong>один</>'],
  ['_курсив_, `код`, ~нет~', '<em>курсив</>, <code>код</>, <s>нет</>'],
  ['_весь **день** там_', '<em>весь <strong>день</> там</>'],
  ['x < y & z', 'x < y & z'],
  ['*одна\nдругая*', '*одна\nдругая*'],
  ['одна * и _ и ` и ~', 'одна * и _ и ` и ~'],
  ['@ivan_petrov_39, *100*1#, 205*55*16', '@ivan_petrov_39, *100*1#, 205*55*16'],
  ['*105*#, *21*+79110000000#, @_ivan_', '*105*#, *21*+79110000000#, @_ivan_'],
  ['@a_b или _курсив_ (*да*)', '@a_b или <em>курсив</> (<strong>да</>)'],
  ['Буду через ~10 мин, осталось ~3 км', 'Буду через ~10 мин, осталось ~3 км'],
  ['~5 км, ~ 10 мин, 2 * 3 * 4', '~5 км, ~ 10 мин, 2 * 3 * 4'],
  ['https://t.me/some_user_name', '<a https://t.me/some_user_name>https://t.me/some_user_name</>'],
  ['см. https://a.example/5.', 'см. <a https://a.example/5>https://a.example/5</>.'],
  ['«https://a.example/5»', '«<a https://a.example/5>https://a.example/5</>»'],
  ['https://a.example/5👆', '<a https://a.example/5>https://a.example/5</>👆'],
  ['https://a.example/5🇷🇺', '<a https://a.example/5>https://a.example/5</>🇷🇺'],
  ['*см. https://a.example/a*', '<strong>см. <a https://a.example/a>https://a.example/a</></>'],
  ['**см. (https://a.example/a).**', '<strong>см. (<a https://a.example/a>https://a.example/a</>).</>'],
  ['https://a.example/Лада_(авто)', '<a https://a.example/Лада_(авто)>https://a.example/Лада_(авто)</>'],
  ['HTTPS://A.example', 'HTTPS://A.example'],
  ['http://a.example/"class="x', '<a http://a.example/>http://a.example/</>"class="x'],
  ['javascript:alert(1) <b onclick=x>', 'javascript:alert(1) <b onclick=x>'],
  // Characters that stand for elements mean nothing when somebody types them.
  ['*\u{f0000}!*', '<strong>!</>'],
])('shows %j', (text, elements) => expect(marked(text)).toBe(elements))

it('shows marks as typed in a group, and links all the same', () =>
  expect(shown(messageParts('*см.* https://a.example', false))).toBe(
    '*см.* <a https://a.example>https://a.example</>',
  ))

it.each([
  ['см. https://a.example, и https://a.example.', ['https://a.example']],
  ['http://a.example http://b.example http://c.example', ['http://a.example', 'http://b.example']],
  ['HTTPS://A.example!', ['HTTPS://A.example']],
  ['(https://a.example/Лада_(авто))', ['https://a.example/Лада_(авто)']],
  ['https://… и http://...', []],
  ['', []],
])('finds for cards in %j', (text, links) => expect(extractPreviewLinks(text)).toEqual(links))

it('never holds up whoever reads a message that was made for it', () => {
  const begin = performance.now()
  messageParts(`http://a.example/${','.repeat(2000)}${')'.repeat(2000)}`, true)
  expect(performance.now() - begin).toBeLessThan(500)
})
