import { expect, it } from 'vitest'
import { parseAnswerSegments, parseAssistantAnswer, withoutMarks } from './parseAssistantAnswer'

/** Runs as `b:…`, `i:…` or plain text. */
const runs = (line: unknown) =>
  parseAnswerSegments(line).map(({ text, bold, italic }) =>
    bold ? `b:${text}` : italic ? `i:${text}` : text,
  )

it.each([
  ['foo**bar**baz', ['foo', 'b:bar', 'baz']],
  ['** x **', ['b: x ']],
  ['(*x*)', ['(', 'i:x', ')']],
  ['say *fine thing*.', ['say ', 'i:fine thing', '.']],
  ['a*b* *c*', ['a*b* ', 'i:c']],
  ['***x***', ['*', 'b:x', '*']],
  ['*𝐱* 𝐱*b*', ['i:𝐱', ' 𝐱*b*']],
  ['2*3*4', ['2*3*4']],
  ['snake_*case*_x', ['snake_*case*_x']],
  ['**a*b**', ['**a*b**']],
  ['* a *', ['* a *']],
  ['', ['']],
  [null, ['']],
])('finds the runs of %j', (line, found) => expect(runs(line)).toEqual(found))

/** Blocks as their type, where they start, and their lines as they were written. */
const blocks = (answer: unknown) =>
  parseAssistantAnswer(answer).map(block => {
    const lines = 'segments' in block ? [block.segments] : 'lines' in block ? block.lines : block.items
    const text = lines.map(line => line.map(({ text }) => text).join('')).join('|')
    return `${block.type}${'start' in block ? ` ${block.start}` : ''}: ${text}`
  })

it.each([
  [
    '# Title\r\ntext\rmore\n- a\n  • b\n3. c\n7. d\nplain',
    ['heading: Title', 'paragraph: text|more', 'bullets 1: a|b', 'numbers 3: c|d', 'paragraph: plain'],
  ],
  ['- a\n \n- b', ['bullets 1: a', 'bullets 1: b']],
  ['2) x\n* **item**', ['numbers 2: x', 'bullets 1: item']],
  ['#x\n####### x\n1.5 litres\n1000. x\n-5 °C\n#', ['paragraph: #x|####### x|1.5 litres|1000. x|-5 °C|#']],
  ['## one\n## two', ['heading: one', 'heading: two']],
  ['\n\r\n \t\n', []],
  [{ text: 'x' }, []],
])('finds the blocks of %j', (answer, found) => expect(blocks(answer)).toEqual(found))

it.each([
  ['## Заявка\r\n---\r\n\r\n> **Где:**у *Ленты*, ***срочно*** ', 'Заявка\n\nГде:у Ленты, срочно'],
  ['```text\n* **Нет *двух* колёс **\n  * одно 5*5\n```', '- Нет двух колёс \n  - одно 5*5'],
  [
    'А***АА и К***КК, *100*1#, ***, или ***\n> 100 км, #1',
    'А***АА и К***КК, *100*1#, ***, или ***\n> 100 км, #1',
  ],
  ['**Пробито** колесо. **Нужен домк', 'Пробито колесо. Нужен домк'],
])('leaves the words and numbers of %j', (answer, text) => expect(withoutMarks(answer)).toBe(text))
