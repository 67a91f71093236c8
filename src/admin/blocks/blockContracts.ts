import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import { color, DashboardBlock, link, place, text } from './dashboardBlocks'

/* What operators read and write of the blocks. */

export const DASHBOARD_BLOCK_TYPES = ['ad', 'tip', 'partner'] as const
export type DashboardBlockType = (typeof DASHBOARD_BLOCK_TYPES)[number]

const CODE = 'DASHBOARD_BLOCKS_CONTRACT_INVALID'

const rank = ({ type }: DashboardBlock) => DASHBOARD_BLOCK_TYPES.indexOf(type)

const Blocks = defineContract(
  CODE,
  object({
    blocks: v.pipe(
      v.array(DashboardBlock),
      v.check(blocks => new Set(blocks.map(({ id }) => id)).size === blocks.length),
      v.sortItems((a, b) => rank(a) - rank(b) || a.sort_order - b.sort_order || a.id - b.id),
    ),
  }),
)
/** All blocks, hidden ones too, in the order in which the dashboard shows them. */
export const parseDashboardBlockList = (reply: unknown) => Blocks.read(reply).blocks

const Block = defineContract(CODE, object({ block: DashboardBlock }))

/** The block as it has been saved; a new one may have any id. */
export function parseDashboardBlockAck(reply: unknown, id?: number): DashboardBlock {
  const { block } = Block.read(reply)
  if (id !== undefined && block.id !== id) throw new TypeError('Another dashboard block was saved')
  return block
}

const Initialized = defineContract(CODE, object({ count: wholeNumber }))
export const parseDashboardBlockInitAck = (reply: unknown) => Initialized.read(reply).count

const optional = (length: number) =>
  v.pipe(
    text(length),
    v.transform(text => text || null),
  )

/** "www.shop.ru" would lead to a page of ours that there is none of. */
const hasNoForgottenScheme = (address: string | null) =>
  !address || /^[a-z][\w+.-]*:|^\/\//i.test(address) || !/^[^/?#]*\./.test(address)

const Form = defineContract(
  'DASHBOARD_BLOCK_FORM_INVALID',
  object({
    type: v.picklist(DASHBOARD_BLOCK_TYPES),
    title: v.pipe(text(200), v.nonEmpty()),
    title_en: optional(200),
    content: optional(5000),
    content_en: optional(5000),
    icon: optional(50),
    link_url: v.pipe(
      link,
      v.transform(address => address || null),
      v.check(hasNoForgottenScheme),
    ),
    button_text: optional(50),
    button_text_en: optional(50),
    gradient_from: color('yellow-400'),
    gradient_via: color(null),
    gradient_to: color('orange-500'),
    button_color: color('orange-600'),
    sort_order: place,
    is_active: v.boolean(),
  }),
)

/** Tips are a line of text; what was typed for another type stays in the form. */
const NOT_OF_TIPS = {
  content: null,
  content_en: null,
  link_url: null,
  button_text: null,
  button_text_en: null,
}

/** What the form sends, or an error when it isn't fit to be sent. */
export const buildDashboardBlockPayload = (form: Partial<Record<keyof DashboardBlock, unknown>>) =>
  Form.read(form.type === 'tip' ? { ...form, ...NOT_OF_TIPS } : form)
