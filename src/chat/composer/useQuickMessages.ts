import { computed, shallowRef } from 'vue'
import * as v from 'valibot'
import { lenientList, object } from '@/lib/defineContract'
import { apiService } from '@/server/api/apiService'
import { acknowledged } from '@/server/api/replies'
import { logger } from '@/server/logger'
import t from './quickMessageTexts'

export type RequestRole = 'driver' | 'helper'

const QuickMessage = object({
  id: v.union([v.string(), v.number()]),
  role: v.picklist(['driver', 'helper', 'both']),
  message_text: v.string(),
  icon: v.fallback(v.string(), '💬'),
  is_system: v.fallback(v.boolean(), false),
})
type QuickMessage = v.InferOutput<typeof QuickMessage>
const Reply = object({ data: v.fallback(lenientList(QuickMessage), []) })

/** For whoever has no connection. */
const BUILT_IN = {
  helper: [
    ['🚗', 'helper.coming'],
    ['📍', 'helper.near'],
    ['👀', 'helper.looking'],
    ['❓', 'helper.where'],
    ['✅', 'helper.done'],
  ],
  driver: [
    ['🛣️', 'driver.roadside'],
    ['⚠️', 'driver.lights'],
    ['🌉', 'driver.bridge'],
    ['🚙', 'driver.car'],
    ['🙏', 'driver.thanks'],
  ],
} as const

const builtIn = (role: RequestRole): QuickMessage[] =>
  BUILT_IN[role].map(([icon, key], place) => ({
    id: place + 1,
    role,
    message_text: t(key),
    icon,
    is_system: true,
  }))

/** The short messages of one side of a help request, and the person's own. */
export function useQuickMessages(role: RequestRole) {
  const all = shallowRef<QuickMessage[]>([])

  async function load() {
    try {
      all.value = v.parse(Reply, await apiService.getQuickMessages(role)).data
    } catch (error) {
      logger.warn('[QuickMessages] loading failed:', error)
      all.value = builtIn(role)
    }
  }

  /** Whether the service has taken it. */
  async function add(text: string) {
    try {
      acknowledged(await apiService.addQuickMessage(role, text))
      all.value = [...all.value, { id: Date.now(), role, message_text: text, icon: '💬', is_system: false }]
      return true
    } catch (error) {
      logger.warn('[QuickMessages] adding failed:', error)
      return false
    }
  }

  void load()
  const messages = computed(() => all.value.filter(message => [role, 'both'].includes(message.role)))
  return { messages, add }
}
