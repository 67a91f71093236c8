import { defineStore } from 'pinia'
import { computed, shallowReactive } from 'vue'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { useAuthStore } from '@/server/auth/authStore'
import { isChangeSaved } from '@/server/auth/profileReply'
import { useKnownUser } from '@/server/auth/useKnownUser'
import type { User } from '@/server/auth/user'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { withoutPhonePrefix } from './entry/identity'
import { rethrowUnlessSaved } from './rethrowUnlessSaved'

type Field = keyof User & string

/** Of a text as somebody has written it and as the service may store it, the same. */
const comparable = (value: unknown) => withoutPhonePrefix(String(value ?? '').trim())

/**
 * What of these values a record doesn't hold yet. Forms send only what differs from what they were filled with: the rest
 * may have been changed on another device since.
 */
export const changesTo = (record: Record<string, unknown>, values: Partial<User>): Partial<User> =>
  Object.fromEntries(
    Object.entries(values).filter(([field, value]) => comparable(value) !== comparable(record[field])),
  )
const isNothing = (changes: Partial<User>) => !Object.keys(changes).length

/**
 * The person's settings. A change shows at once and is sent when its turn comes, one field at a time: it belongs to the
 * sign-in, not to the screen.
 */
export const useOwnSettings = defineStore('ownSettings', () => {
  const auth = useAuthStore()
  const user = useKnownUser()
  /** What the service hasn't confirmed yet. */
  const waiting = shallowReactive(new Map<Field, { value: unknown }>())
  const shown = computed(() => {
    const changes = [...waiting].map(([field, { value }]) => [field, value])
    return { ...user.value, ...Object.fromEntries(changes) } as User
  })
  const inTurn = createSerialQueue()
  auth.onAuthSessionInvalidated(() => waiting.clear())
  protectDraft(() => waiting.size > 0)

  /** False when the old value shows again, because the service hasn't confirmed this one. */
  function save<Name extends Field>(field: Name, value: User[Name]): Promise<boolean> {
    const change = { value }
    waiting.set(field, change)
    return inTurn(async () => {
      const isWanted = () => waiting.get(field) === change
      if (!isWanted()) return true
      const reply = await send({ [field]: value }).catch(error => {
        logger.warn('A setting could not be saved:', error)
      })
      // Changed again, or signed out: this value is nobody's any more.
      if (!isWanted()) return true
      waiting.delete(field)
      return isChangeSaved(reply, { [field]: value })
    })
  }

  /** The reply of the service. Where only that was lost, the record tells as much. */
  const send = (changes: Partial<User>): Promise<unknown> =>
    auth.updateProfile(changes).catch(async failure => ({
      success: true,
      data: await rethrowUnlessSaved(failure, now => isNothing(changesTo(now, changes))),
    }))

  /** What a form changes all at once: it shows when the service has it. Rejects when that fails. */
  async function submit(changes: Partial<User>): Promise<unknown> {
    if (isNothing(changes)) return
    const { id } = shown.value
    return inTurn(async () => {
      if (user.value?.id !== id) throw new Error('Somebody else has signed in meanwhile')
      return send(changes)
    })
  }

  return { shown, save, submit }
})
