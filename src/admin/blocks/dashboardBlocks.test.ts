import { expect, it } from 'vitest'
import {
  dashboardBlockButtonStyle,
  dashboardBlockGradientStyle,
  parseActiveDashboardBlocks,
} from './dashboardBlocks'

const ad = { id: 1, type: 'ad', title: ' Шиномонтаж ', sort_order: 0, is_active: true }
const tip = { ...ad, id: 2, type: 'tip' }
const reply = (ads: unknown[], tips: unknown[] = [], partners: unknown[] = []) => ({
  success: true,
  blocks: { ads, tips, partners },
})

it('fills in what a block leaves out', () =>
  expect(parseActiveDashboardBlocks(reply([{ ...ad, gradient_via: '', title_en: null }]))).toEqual({
    ads: [
      {
        ...ad,
        title: 'Шиномонтаж',
        title_en: '',
        content: '',
        content_en: '',
        icon: '',
        link_url: '',
        button_text: '',
        button_text_en: '',
        gradient_from: 'blue-500',
        gradient_via: null,
        gradient_to: 'purple-600',
        button_color: 'orange-600',
      },
    ],
    tips: [],
    partners: [],
  }))

it('puts each kind in the order that operators have chosen', () => {
  const rows = [
    { ...ad, id: 2, sort_order: 5 },
    { ...ad, id: 7, sort_order: -1 },
    { ...ad, id: 1, sort_order: 5 },
  ]
  expect(parseActiveDashboardBlocks(reply(rows)).ads.map(({ id }) => id)).toEqual([7, 1, 2])
})

it.each(['', '#', '/legal?section=about', '?a=1', '//shop.invalid/a', ' https://shop.invalid '])(
  'takes the link "%s"',
  link_url =>
    expect(parseActiveDashboardBlocks(reply([{ ...ad, link_url }])).ads[0]!.link_url).toBe(link_url.trim()),
)

it.each([
  ['a refused reply', { ...reply([]), success: false }, 'Invalid active dashboard block contract'],
  ['a list of blocks', { success: true, blocks: [] }, 'Invalid active dashboard block contract'],
  [
    'a missing kind',
    { success: true, blocks: { ads: [], tips: [] } },
    'Invalid active dashboard block contract',
  ],
  ['a tip among the ads', reply([tip]), 'Invalid active dashboard block group'],
  ['a hidden block', reply([{ ...ad, is_active: false }]), 'Invalid active dashboard block group'],
  ['a block twice', reply([ad], [{ ...tip, id: 1 }]), 'Duplicate dashboard block rows'],
  ['no id', reply([{ ...ad, id: 0 }]), 'Invalid dashboard block row'],
  ['a blank title', reply([{ ...ad, title: '   ' }]), 'Invalid dashboard block title'],
  ['a telephone number', reply([{ ...ad, link_url: 'tel:112' }]), 'Invalid dashboard block link'],
  ['an unknown colour', reply([{ ...ad, gradient_via: 'Red-500' }]), 'Invalid dashboard block color'],
  ['half a place in the order', reply([{ ...ad, sort_order: 1.5 }]), 'Invalid dashboard block sort order'],
])('refuses %s', (_, broken, message) => expect(() => parseActiveDashboardBlocks(broken)).toThrow(message))

it('paints a block in its colours, or in the usual ones', () => {
  const colors = { gradient_from: 'red-500', gradient_via: 'green-500', gradient_to: 'blue-600' }
  expect([
    dashboardBlockGradientStyle(colors).backgroundImage,
    dashboardBlockGradientStyle({ gradient_from: 'toString' }).backgroundImage,
    dashboardBlockButtonStyle({ button_color: 'pink-500' }).color,
    dashboardBlockButtonStyle({}).color,
  ]).toEqual([
    'linear-gradient(135deg, #ef4444, #22c55e, #2563eb)',
    'linear-gradient(135deg, #3b82f6, #9333ea)',
    '#ec4899',
    '#ea580c',
  ])
})
