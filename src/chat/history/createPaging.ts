import { computed, shallowRef } from 'vue'
import type { MessagePageQuery } from '@/server/api/endpoints/conversations'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import type { ChatMessages, OngoingMessageLoad } from '../conversation/chat'
import type { HistoryPage } from '../conversation/conversation'
import { timeSortKey } from '../conversation/timeline'

export const NEWEST_PAGE: MessagePageQuery = { limit: 100 }

/** How far back the pages have led without a gap. */
interface Reach {
  /** The sort key of the oldest message that they have brought. */
  since: string
  hasOlder: boolean
  before: string | null
}

/** Puts the pages of a history together. What a search has found may stand alone before them. */
export function createPaging({ list, find }: ChatMessages) {
  const reach = shallowRef<Reach | null>(null)

  /** What the service has of the list, from a sort key on. */
  function listedSince(key: string) {
    const start = list.value.findIndex(message => timeSortKey(message) >= key)
    return start < 0 ? [] : list.value.slice(start).filter(message => !isPendingLocalMessage(message))
  }

  /** Once the page is in the list. One that leads no further back is the last. */
  function reachAfter({ messages, hasMore, total, nextCursor }: HistoryPage, before = ''): Reach {
    const first = messages[0] ? timeSortKey(messages[0]) : before
    const since = before && before < first ? before : first
    const isMoreKnown = hasMore ?? listedSince(since).length < (total ?? 0)
    return { since, hasOlder: isMoreKnown && since !== before, before: nextCursor }
  }

  return {
    /** Another one as soon as a page has changed it. */
    reach,
    hasOlder: computed(() => reach.value?.hasOlder === true),

    /** All that the pages have brought, and what was written since. */
    listed: () => listedSince(reach.value?.since ?? ''),
    isWithin: (message: ChatMessage) => timeSortKey(message) >= (reach.value?.since ?? ''),

    /** Messages from long ago are listed, which the pages haven't reached yet. */
    hasGap() {
      const oldest = list.value.find(message => !isPendingLocalMessage(message))
      return oldest !== undefined && timeSortKey(oldest) < (reach.value?.since ?? '')
    },

    /** What stands before the pages so far. */
    next({ before, since }: Reach): MessagePageQuery {
      return { ...NEWEST_PAGE, ...(before ? { before } : { offset: listedSince(since).length }) }
    },

    /** The pages so far stay if the newest one reaches them. Otherwise there is a gap, and paging begins anew. */
    showNewest(page: HistoryPage, load: OngoingMessageLoad) {
      const { since, hasOlder } = reach.value ?? {}
      const [first] = page.messages
      const reachesThem = since !== undefined && first && timeSortKey(first) >= since && find(first.id)
      const keepsOlder = Boolean(reachesThem) && page.hasMore !== false
      load.show(page.messages, { keepsOlder, total: page.total })
      const lacksSome = !hasOlder && listedSince(since ?? '').length < (page.total ?? 0)
      if (!keepsOlder || lacksSome) reach.value = reachAfter(page)
    },

    addOlder(page: HistoryPage, load: OngoingMessageLoad) {
      load.add(page.messages)
      reach.value = reachAfter(page, reach.value?.since)
    },
  }
}
