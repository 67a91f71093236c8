import { expect, it } from 'vitest'
import { searchGuide } from './searchGuide'

it.each([
  ['колёса', 'need-help', 'features/skills'],
  ['рейтинг', 'features/rating', 'need-help', 'help-others'],
  ['тёмную ТЕМУ', 'features/theme'],
  ['как стать помощником', 'help-others'],
  [' ?'],
])('finds %j', (query, ...chapters) =>
  expect([...new Set(searchGuide(query).map(({ chapter }) => chapter))]).toEqual(chapters),
)

it('shows the sentence that the words stand in', () =>
  expect(searchGuide('гололёд')).toEqual([
    expect.objectContaining({ title: 'Интерактивная карта', text: expect.stringContaining('гололёд') }),
  ]))
