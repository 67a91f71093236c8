import type { DashboardBlock } from '@/admin/blocks/dashboardBlocks'
import { interfaceLocale } from '@/lib/texts'

/** Operators may leave out the English text: then the Russian one stands in both languages. */
export const localizedBlockField = (block: DashboardBlock, field: 'title' | 'content' | 'button_text') =>
  (interfaceLocale.value === 'en' && block[`${field}_en`]) || block[field]
