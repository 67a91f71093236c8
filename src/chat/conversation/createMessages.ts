import {
  applyMessageEdit,
  editedIdOf,
  isPendingLocalMessage,
  isTemporaryId,
  type ChatMessage,
} from '@/server/device/chatMessages'
import type { ChatMessages, OngoingMessageLoad } from './chat'
import type { Conversation } from './conversation'
import { createTotal } from './createTotal'
import { messageCache } from './messageCache'
import { createTimeline, timeSortKey } from './timeline'

const ids = (messages: ChatMessage[]) => messages.map(({ id }) => String(id))

export function createMessages({ scope, me }: Conversation): ChatMessages {
  const timeline = createTimeline(me)
  messageCache.moveInto(timeline, scope)
  const total = createTotal()
  /** What has happened since each load that is under way has begun. */
  const loads = new Set<(() => void)[]>()

  function happen(change: () => void) {
    change()
    for (const changes of loads) changes.push(change)
  }

  /** What is told of a message on its way is out of date as soon as the service has it. */
  function isOutdated(id: unknown) {
    const message = timeline.find(id)
    return isTemporaryId(id) && message !== undefined && !isPendingLocalMessage(message)
  }

  function keep(id: unknown, options?: { onlyIfKept: boolean }) {
    const message = timeline.find(id)
    if (message && !isPendingLocalMessage(message)) messageCache.store(scope, message, options)
  }

  function countAnew(told: number, page: ChatMessage[]) {
    const end = timeSortKey(page.at(-1) ?? {})
    const older = timeline.list.value.filter(message => timeSortKey(message) < end)
    total.begin(told, ids(page), ids(older))
  }

  function beginLoad(): OngoingMessageLoad {
    const changes: (() => void)[] = []
    loads.add(changes)

    function add(loaded: ChatMessage[]) {
      let time: ChatMessage['createdAt'] = 0
      for (const message of loaded) {
        timeline.put(message, time) // one without a time stays behind the one before it
        time = timeline.find(message.id)?.createdAt
      }
      loads.delete(changes)
      for (const change of changes) change()
    }
    return {
      add,
      show(loaded, { keepsOlder = false, total: told = null } = {}) {
        if (told !== null) countAnew(told, loaded)
        timeline.removeSent(keepsOlder ? timeline.find(loaded[0]?.id) : undefined)
        add(loaded)
      },
      end: () => void loads.delete(changes),
    }
  }

  return {
    list: timeline.list,
    total: total.total,
    find: timeline.find,
    isDeleted: timeline.isDeleted,

    put(message) {
      const isKnown = Boolean(timeline.find(message.id))
      happen(() => {
        // It tells of the moment when it was written, before anybody could react to it.
        const reactions = timeline.find(message.id)?.reactions
        timeline.put(message.reactions?.length || !reactions ? message : { ...message, reactions })
        total.write(message.id)
      })
      keep(message.id, { onlyIfKept: isKnown })
    },

    edit(edit) {
      const id = editedIdOf(edit)
      happen(() => {
        const known = timeline.find(id)
        if (known) timeline.change(known, applyMessageEdit(known, edit))
      })
      keep(id, { onlyIfKept: true })
    },

    change(id, fields) {
      happen(() => {
        const known = timeline.find(id)
        if (known && !isOutdated(id)) timeline.change(known, fields)
      })
      keep(id, { onlyIfKept: true })
    },

    remove(id) {
      total.remove(id)
      happen(() => {
        if (!isOutdated(id)) timeline.remove(id)
      })
      messageCache.remove(scope, id as string)
    },

    clear() {
      happen(() => timeline.removeSent())
      messageCache.save(scope, [])
    },
    load: beginLoad,
  }
}
