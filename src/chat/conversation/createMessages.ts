import { computed, shallowRef } from 'vue'
import {
  applyMessageEdit,
  confirmServerMessage,
  isPendingLocalMessage,
  mergeServerAndPendingMessages,
  replayMessage,
  senderOf,
  sortMessagesByCreatedAt,
  type ChatMessage,
} from '@/server/device/chatMessages'
import type { Messages } from './chat'
import type { Conversation } from './conversation'
import { keptMessages } from './keptMessages'

type Change = (list: readonly ChatMessage[]) => readonly ChatMessage[]

/** A message keeps what its sender's device has called it; "temp-" stands before that until the service has it. */
const nameOf = (id: unknown) => String(id ?? '').replace(/^temp-/, '')
const namesOf = ({ client_msg_id, id }: ChatMessage) => [client_msg_id, id].map(nameOf).filter(Boolean)
const isCalled = (message: ChatMessage, id: unknown) => namesOf(message).includes(nameOf(id))

export function createMessages({ scope, me }: Conversation): Messages {
  const list = shallowRef<readonly ChatMessage[]>([])
  const byName = computed(
    () => new Map(list.value.flatMap(message => namesOf(message).map(name => [name, message] as const))),
  )
  const find = (id: unknown) => byName.value.get(nameOf(id))
  /** The changes since each load that is under way has begun. */
  const loads = new Set<Change[]>()

  function apply(change: Change) {
    const changed = change(list.value)
    for (const changes of loads) changes.push(change)
    if (changed === list.value) return
    list.value = changed
    keptMessages.remember(scope, changed)
  }

  /** With whose it is and of which type, whoever has sent the record. */
  function complete(message: ChatMessage): ChatMessage {
    const { message_type, voice_url, video_url, image_url, document_url } = message
    const medium =
      (voice_url && 'voice') ||
      (video_url && 'video') ||
      (image_url && 'image') ||
      (document_url && 'document')
    return {
      ...message,
      message_type: message_type ?? (medium || 'text'),
      is_mine: message_type !== 'system' && senderOf(message) === me,
      createdAt: message.createdAt ?? message.created_at,
    }
  }

  const keep = (id: unknown) => {
    const message = find(id)
    if (message) keptMessages.put(scope, message)
  }

  return {
    list,
    find,

    put(message) {
      const whole = complete(message)
      const copy = isPendingLocalMessage(whole) ? whole : confirmServerMessage(whole)
      if (!copy) return
      apply(shown => sortMessagesByCreatedAt(replayMessage([...shown], copy)))
      keep(copy.id)
    },

    edit(edit) {
      apply(shown => applyMessageEdit([...shown], edit))
      keep(edit.messageId ?? edit.message?.id ?? edit.id)
    },

    change(id, fields) {
      apply(shown => shown.map(message => (isCalled(message, id) ? { ...message, ...fields } : message)))
      keep(id)
    },

    remove(id) {
      apply(shown => shown.filter(message => !isCalled(message, id)))
      keptMessages.remove(scope, id as string)
    },

    clear: () => apply(() => []),

    load() {
      const changes: Change[] = []
      loads.add(changes)
      return {
        show(loaded) {
          loads.delete(changes)
          const merged = mergeServerAndPendingMessages(loaded.map(complete), [...list.value])
          list.value = changes.reduce((shown, change) => change(shown), merged as readonly ChatMessage[])
          keptMessages.remember(scope, list.value)
        },
        end: () => void loads.delete(changes),
      }
    },
  }
}
