import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import type { Service } from '../service'
import type { QuickMessage } from './kept'

const role = v.picklist(['driver', 'helper'])
const Role = v.object({ role: v.optional(role) })
const Own = v.object({
  role,
  message_text: v.pipe(v.string(), v.trim(), v.minLength(1), v.maxLength(100)),
  icon: v.nullish(v.string(), '💬'),
})

/** Sentences to send with one press: those of the service, then people's own. */
export function quickMessages({ route, state }: Service) {
  route('GET', '/smart/quick-messages', Role, ({ user, input }) => {
    const own = state.quickMessages.filter(({ user_id }) => user_id === user.id)
    const wanted = [...builtIn, ...own].filter(({ role }) => !input.role || role === input.role)
    return { data: wanted.map(record) }
  })

  route('POST', '/smart/quick-messages', Own, ({ user, input }) => {
    const message = { id: randomUUID(), user_id: user.id, ...input }
    state.quickMessages.push(message)
    return { data: record(message) }
  })
}

const record = ({ user_id, ...message }: QuickMessage) => ({ ...message, is_system: user_id === null })

const sentences = [
  ['helper', '🚗', 'Еду к вам!'],
  ['helper', '📍', 'Уже рядом, буду через 5 минут'],
  ['helper', '👀', 'На месте, ищу вас'],
  ['helper', '❓', 'Уточните адрес/ориентир'],
  ['helper', '✅', 'Готово! Удачи на дороге!'],
  ['driver', '🛣️', 'Жду у дороги'],
  ['driver', '⚠️', 'Включил аварийку'],
  ['driver', '🌉', 'Стою под мостом/развязкой'],
  ['driver', '🚙', 'Машина серебристая'],
  ['driver', '🙏', 'Спасибо за помощь!'],
] as const

const builtIn: QuickMessage[] = sentences.map(([role, icon, message_text]) => ({
  id: randomUUID(),
  user_id: null,
  role,
  icon,
  message_text,
}))
