import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { parseUrl } from '@/lib/parseUrl'
import { envelopeOf } from '@/server/api/replies'
import { settings } from '@/settings'

/* The cards that operators place on the dashboard: advertisements, tips, and offers of partners. */

/** Blocks store the names. */
export const DASHBOARD_BLOCK_COLORS = Object.freeze({
  'red-500': '#ef4444',
  'red-600': '#dc2626',
  'orange-500': '#f97316',
  'orange-600': '#ea580c',
  'yellow-400': '#facc15',
  'yellow-500': '#eab308',
  'green-500': '#22c55e',
  'green-600': '#16a34a',
  'blue-500': '#3b82f6',
  'blue-600': '#2563eb',
  'purple-500': '#a855f7',
  'purple-600': '#9333ea',
  'pink-500': '#ec4899',
  'pink-600': '#db2777',
  'gray-500': '#64748b',
  'gray-600': '#475569',
})
export type BlockColor = keyof typeof DASHBOARD_BLOCK_COLORS

const isColor = (name: unknown): name is BlockColor => Object.hasOwn(DASHBOARD_BLOCK_COLORS, String(name))

/** A rule whose failure says what is wrong. */
const withBlockMessage = <Rule extends v.GenericSchema>(what: string, rule: Rule) =>
  v.message(rule, `Invalid dashboard block ${what}`)

export const text = (length: number) => v.pipe(v.nullish(v.string(), ''), v.trim(), v.maxLength(length))

export const link = v.pipe(
  text(500),
  v.check(address => {
    if (!address || address === '#') return true
    const url = parseUrl(address, settings.origin)
    return url?.protocol === 'https:' || url?.protocol === 'http:'
  }),
)

export const color = <Missing extends BlockColor | null>(missing: Missing) =>
  v.pipe(
    v.nullish(v.string(), ''),
    v.transform(name => name || missing),
    v.custom<BlockColor | Missing>(name => name === missing || isColor(name)),
  )

export const place = v.pipe(v.number(), v.integer(), v.minValue(-(2 ** 31)), v.maxValue(2 ** 31 - 1))

export const DashboardBlock = v.message(
  object({
    id: v.pipe(v.number(), v.safeInteger(), v.minValue(1)),
    type: v.picklist(['ad', 'tip', 'partner']),
    title: withBlockMessage('title', v.pipe(text(200), v.nonEmpty())),
    /** An empty English text means that the Russian one stands in both languages. */
    title_en: withBlockMessage('English title', text(200)),
    content: withBlockMessage('content', text(5000)),
    content_en: withBlockMessage('English content', text(5000)),
    icon: withBlockMessage('icon', text(50)),
    link_url: withBlockMessage('link', link),
    button_text: withBlockMessage('button text', text(50)),
    button_text_en: withBlockMessage('English button text', text(50)),
    gradient_from: withBlockMessage('color', color('blue-500')),
    gradient_via: withBlockMessage('color', color(null)),
    gradient_to: withBlockMessage('color', color('purple-600')),
    button_color: withBlockMessage('color', color('orange-600')),
    sort_order: withBlockMessage('sort order', place),
    is_active: v.boolean(),
  }),
  'Invalid dashboard block row',
)
export type DashboardBlock = v.InferOutput<typeof DashboardBlock>

const activeOf = (type: DashboardBlock['type']) =>
  v.pipe(
    v.message(v.array(DashboardBlock), 'Invalid active dashboard block group'),
    v.everyItem(block => block.type === type && block.is_active, 'Invalid active dashboard block group'),
    v.sortItems((a, b) => a.sort_order - b.sort_order || a.id - b.id),
  )

const ActiveBlocks = defineContract(
  'DASHBOARD_BLOCK_CONTRACT_INVALID',
  v.message(
    object({
      success: v.literal(true),
      blocks: v.pipe(
        object({ ads: activeOf('ad'), tips: activeOf('tip'), partners: activeOf('partner') }),
        v.check(({ ads, tips, partners }) => {
          const blocks = [...ads, ...tips, ...partners]
          return new Set(blocks.map(({ id }) => id)).size === blocks.length
        }, 'Duplicate dashboard block rows'),
      ),
    }),
    'Invalid active dashboard block contract',
  ),
  (_, rule) => rule,
)

/** The blocks to show, each kind in its order. One that is broken makes the whole reply worthless. */
export const parseActiveDashboardBlocks = (reply: unknown) => ActiveBlocks.read(envelopeOf(reply)).blocks

/** The look is also that of a form whose colours are being chosen. */
type Colors = Partial<Record<'gradient_from' | 'gradient_via' | 'gradient_to' | 'button_color', unknown>>

const valueOf = (name: unknown, missing: BlockColor) => DASHBOARD_BLOCK_COLORS[isColor(name) ? name : missing]

export function dashboardBlockGradientStyle({ gradient_from, gradient_via, gradient_to }: Colors) {
  const stops = [valueOf(gradient_from, 'blue-500'), valueOf(gradient_to, 'purple-600')]
  if (isColor(gradient_via)) stops.splice(1, 0, DASHBOARD_BLOCK_COLORS[gradient_via])
  return { backgroundImage: `linear-gradient(135deg, ${stops.join(', ')})` }
}

export const dashboardBlockButtonStyle = ({ button_color }: Colors) => ({
  color: valueOf(button_color, 'orange-600'),
})
