/*
 * Checks both directions of the block contracts: lists and receipts that come in are parsed, and a
 * filled-in form is turned into the payload that goes out. Bad input throws on either way.
 */
import { expect, it } from 'vitest'
import { buildDashboardBlockPayload, parseDashboardBlockAck, parseDashboardBlockList } from './blockContracts'

const block = { id: 1, type: 'ad', title: 'Шиномонтаж', sort_order: 0, is_active: true }
const form = { type: 'ad', title: 'Шиномонтаж', sort_order: 0, is_active: true }

it('shows advertisements, tips and partners in this order, each in its own', () => {
  const blocks = [
    { ...block, id: 1, type: 'partner' },
    { ...block, id: 2, sort_order: 5 },
    { ...block, id: 3, sort_order: -1 },
    { ...block, id: 4, type: 'tip' },
  ]
  // Type comes before sort_order: the advertisements with -1 and 5 lead, then the tip, then the
  // partner, although the partner has a lower order than the second advertisement. An id that
  // occurs twice makes the whole list invalid.
  expect(parseDashboardBlockList({ blocks }).map(({ id }) => id)).toEqual([3, 2, 4, 1])
  expect(() => parseDashboardBlockList({ blocks: [block, block] })).toThrow()
})

it('takes no other block for the one that was saved', () => {
  expect(parseDashboardBlockAck({ block }).id).toBe(1)
  // The second argument is the id that was saved; without it a block with another id can't be told
  // apart.
  expect(() => parseDashboardBlockAck({ block }, 2)).toThrow()
})

it('sends of a tip only what tips have, however the rest was filled in', () => {
  // The form names no colours, so the gradient expected below comes from defaults.
  const typed = { content: 'Текст', link_url: 'mailto:a', button_text: 'Да', icon: ' 🔦 ' }
  expect(buildDashboardBlockPayload({ ...form, ...typed, type: 'tip' })).toMatchObject({
    icon: '🔦',
    content: null,
    link_url: null,
    button_text: null,
    gradient_from: 'yellow-400',
    gradient_via: null,
    gradient_to: 'orange-500',
  })
})

it.each([
  ['#', true],
  ['/legal?section=about', true],
  ['?tab=2.5', true],
  ['//shop.example/a', true],
  ['https://shop.example', true],
  ['/a.b', true],
  ['www.shop.example', false],
  ['shop.example/a', false],
  ['tel:123', false],
])('the link %s is fit to be published: %s', (link_url, isFit) => {
  const build = () => buildDashboardBlockPayload({ ...form, link_url })
  if (isFit) expect(build().link_url).toBe(link_url)
  else expect(build).toThrow()
})

// An empty order must not slip through as 0, which is what Number('') gives.
it.each([
  ['an empty title', { title: '  ' }],
  ['a cleared order', { sort_order: '' }],
  ['half a place', { sort_order: 2.5 }],
  ['an unknown colour', { gradient_to: 'Red-500' }],
])('refuses %s', (_, mistake) => expect(() => buildDashboardBlockPayload({ ...form, ...mistake })).toThrow())
