import { expect, it } from 'vitest'
import { excerptParts } from './excerptParts'

it.each([
  ['Мост открыт, мосты целы', ' мост ', ['', 'Мост', ' открыт, ', 'мост', 'ы целы']],
  ['Цена 5.000 (за всё)', '(за', ['Цена 5.000 ', '(за', ' всё)']],
  ['Памятка', 'мост', ['Памятка']],
  ['Памятка', ' ', ['Памятка']],
])('%s, looking for "%s"', (text, query, pieces) => expect(excerptParts(text, query)).toEqual(pieces))

it('begins a long text shortly before the find', () => {
  const [before, found] = excerptParts(`${'дорога '.repeat(100)}мост`, 'мост')
  expect([before!.length, found]).toEqual([41, 'мост'])
})
