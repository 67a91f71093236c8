/*
 * Keeps the cards of the dashboard in state.dashboardBlocks and lets operators with the
 * system_settings right list, add, replace, toggle and delete them. New cards, whether from a
 * request or from a ready-made list, go through addBlock, which numbers them and fills in what is
 * left out. The map is keyed by the id as a text, as it comes in the address, while the card
 * itself holds a number.
 */
import * as v from 'valibot'
import { find } from '../refusal'
import type { Service } from '../service'
import type { State } from '../state'

/** An advertisement, a tip or a partner on the dashboard. */
export interface DashboardBlock {
  id: number
  type: 'ad' | 'tip' | 'partner'
  title: string
  title_en: string
  content: string
  content_en: string
  icon: string
  link_url: string
  button_text: string
  button_text_en: string
  /* Names of the palette. */
  gradient_from: string
  gradient_via: string | null
  gradient_to: string
  button_color: string
  /**
   * Only stored and handed on here: the list route returns the cards in the order of the map,
   * whatever this says.
   */
  sort_order: number
  is_active: boolean
}

/** An empty text comes as null, and is kept as a text. */
const text = v.nullish(v.string(), '')

/**
 * Serves for adding and for replacing, so a PUT has to bring the whole card: a text it leaves out
 * becomes empty. Members not named here are dropped, which keeps an id in the body from
 * overwriting the card's own.
 */
const Block = v.object({
  type: v.picklist(['ad', 'tip', 'partner']),
  title: v.pipe(v.string(), v.nonEmpty()),
  title_en: text,
  content: text,
  content_en: text,
  icon: text,
  link_url: text,
  button_text: text,
  button_text_en: text,
  gradient_from: v.string(),
  gradient_via: v.nullable(v.string()),
  gradient_to: v.string(),
  button_color: v.string(),
  sort_order: v.pipe(v.number(), v.integer()),
  is_active: v.boolean(),
})

/** The cards of the dashboard, as operators arrange them. */
export function adminBlocks({ admin, state }: Service) {
  const operators = admin('system_settings')

  operators('GET', '/dashboard-blocks', () => ({ blocks: [...state.dashboardBlocks.values()] }))
  operators('POST', '/dashboard-blocks', Block, ({ input }) => ({ block: addBlock(state, input) }))
  // The stored object is changed in place, so the card keeps its id and its position in the list.
  operators('PUT', '/dashboard-blocks/:id', Block, ({ params, input }) => ({
    block: Object.assign(find(state.dashboardBlocks, params.id), input),
  }))
  operators('DELETE', '/dashboard-blocks/:id', ({ params }) => {
    // Comes first so that an unknown id ends the call before anything is deleted.
    find(state.dashboardBlocks, params.id)
    state.dashboardBlocks.delete(params.id!)
  })
  operators('POST', '/dashboard-blocks/:id/toggle', ({ params }) => {
    const block = find(state.dashboardBlocks, params.id)
    // Flips whatever is there, so a repeated call undoes the first.
    block.is_active = !block.is_active
    return { block }
  })
  operators('POST', '/dashboard-blocks/init', () => {
    // Hidden cards count too: the defaults are added only when there is no card at all.
    if (state.dashboardBlocks.size) return { count: 0 }
    plantBlocks(state, defaultBlocks)
    return { count: defaultBlocks.length }
  })
}

type Wish = Pick<DashboardBlock, 'type' | 'icon' | 'title'> & Partial<DashboardBlock>

/**
 * The 0 is for an empty map, where Math.max would otherwise give -Infinity. With the ids 1, 2 and
 * 5 this is 5 and the next card gets 6; once 5 is deleted, the next gets 3.
 */
const newest = (state: State) => Math.max(0, ...[...state.dashboardBlocks.values()].map(({ id }) => id))

/** Adds a card of the dashboard. */
function addBlock(state: State, wish: Wish): DashboardBlock {
  const id = newest(state) + 1
  // The wish is spread last, so its values win over the defaults. Without a sort_order the first
  // card, with id 1, gets 0.
  const block = {
    id,
    title_en: '',
    content: '',
    content_en: '',
    link_url: '',
    button_text: '',
    button_text_en: '',
    gradient_from: 'blue-500',
    gradient_via: null,
    gradient_to: 'purple-600',
    button_color: 'orange-600',
    sort_order: id - 1,
    is_active: true,
    ...wish,
  }
  state.dashboardBlocks.set(String(id), block)
  return block
}

/**
 * One after the other, since each id is worked out from the cards already in the map.
 */
export const plantBlocks = (state: State, wishes: Wish[]) => wishes.forEach(wish => addBlock(state, wish))

export const demoBlocks: Wish[] = [
  {
    type: 'ad',
    icon: '🛞',
    title: 'Шиномонтаж у площади Победы',
    content: 'Скидка 10 % для водителей Kivrel.',
    link_url: 'https://tyres.invalid/',
    button_text: 'Подробнее',
  },
  { type: 'tip', icon: '🔦', title: 'Держите фонарик в бардачке' },
  { type: 'tip', icon: '🧤', title: 'Возите рабочие перчатки', title_en: 'Keep work gloves in the car' },
  {
    type: 'partner',
    icon: '⛽',
    title: 'АЗС «Маяк»',
    content: 'Канистра в аренду бесплатно.',
    link_url: '/legal?section=about',
    button_text: 'Как это работает',
  },
  { type: 'tip', icon: '❄️', title: 'Проверьте антифриз до морозов', is_active: false },
]

/** What operators begin with when they have none yet. */
const defaultBlocks: Wish[] = [
  { type: 'ad', icon: '🎯', title: 'Здесь может быть ваша реклама' },
  { type: 'tip', icon: '💡', title: 'Возите с собой провода для прикуривания' },
  { type: 'partner', icon: '🤝', title: 'Станьте партнёром Kivrel', link_url: '/support' },
]
