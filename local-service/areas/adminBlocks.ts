import * as v from 'valibot'
import { addBlock, defaultBlocks, plantBlocks } from '../blocks'
import { find } from '../refusal'
import type { Service } from '../service'

/** An empty text comes as null, and is kept as a text. */
const text = v.nullish(v.string(), '')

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
  operators('PUT', '/dashboard-blocks/:id', Block, ({ params, input }) => ({
    block: Object.assign(find(state.dashboardBlocks, params.id), input),
  }))
  operators('DELETE', '/dashboard-blocks/:id', ({ params }) => {
    find(state.dashboardBlocks, params.id)
    state.dashboardBlocks.delete(params.id!)
  })
  operators('POST', '/dashboard-blocks/:id/toggle', ({ params }) => {
    const block = find(state.dashboardBlocks, params.id)
    block.is_active = !block.is_active
    return { block }
  })
  operators('POST', '/dashboard-blocks/init', () => {
    if (state.dashboardBlocks.size) return { count: 0 }
    plantBlocks(state, defaultBlocks)
    return { count: defaultBlocks.length }
  })
}
