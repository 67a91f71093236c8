import { computed, ref, shallowRef } from 'vue'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { unshared } from '@/server/api/requestOptions'
import { isPendingLocalMessage, type ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import { accepted } from '@/shell/loading/replies'
import { useLoadFailure } from '@/shell/loading/useLoadFailure'
import t from '../chatTexts'
import type { Chat, History, MessageLoad } from '../conversation/chat'
import type { HistoryPage } from '../conversation/conversation'
import { keptMessages } from '../conversation/keptMessages'
import { placeInTime } from '../conversation/timeline'

const PAGE = 100

/** How far back the pages have led without a gap. A list of its own gets a new one. */
interface Paging {
  /** The place in time of the oldest message that they have brought. */
  since: string
  hasOlder: boolean
  before: string | null
}

/** The messages of a chat, as they come from the device and page by page from the service. */
export function createHistory({ conversation, messages, pinned }: Chat): History {
  const { path, id, scope } = conversation
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const failure = useLoadFailure(
    () => reload({ inSilence: true }),
    () => t('loadError'),
  )
  const isRefused = ref(false)
  const isLoadingOlder = ref(false)
  const paging = shallowRef<Paging | null>(null)
  const hasOlder = computed(() => paging.value?.hasOlder === true)
  const [newest, older, around] = [useLatest(), useLatest(), useLatest()]
  let newestPage: Promise<unknown> = Promise.resolve()

  /** What the service has of the list, from a place in time on. */
  function listedSince(place: string) {
    const { value } = messages.list
    const start = value.findIndex(message => placeInTime(message) >= place)
    return start < 0 ? [] : value.slice(start).filter(message => !isPendingLocalMessage(message))
  }

  /** Where paging stands once a page is in the list. One that leads no further back is the last. */
  function pagingAfter(page: HistoryPage, before?: Paging): Paging {
    const places = [before?.since, page.messages[0] && placeInTime(page.messages[0])]
    const since = places.filter(place => place !== undefined).sort()[0] ?? ''
    const hasMore = page.hasMore ?? listedSince(since).length < (page.total ?? 0)
    return { since, hasOlder: hasMore && since !== (before?.since ?? ''), before: page.nextCursor }
  }

  /** The pages so far stay if the newest one reaches them; otherwise there is a gap, and paging begins anew. */
  function showNewest(page: HistoryPage, load: MessageLoad) {
    const known = paging.value
    const [first] = page.messages
    const reaches = known && first && placeInTime(first) >= known.since && Boolean(messages.find(first.id))
    const keepsOlder = reaches === true && page.hasMore !== false
    load.show(page.messages, { keepsOlder })
    const lacksSome = !known?.hasOlder && listedSince(known?.since ?? '').length < (page.total ?? 0)
    if (!keepsOlder || lacksSome) paging.value = pagingAfter(page)
  }

  async function fetchNewest() {
    const run = newest.start()
    const load = messages.load()
    try {
      const reply = await apiService.getMessages(
        path,
        id,
        { limit: PAGE },
        { ...unshared, signal: run.signal },
      )
      if (!run.current) return false
      const page = conversation.readPage(reply)
      showNewest(page, load)
      keptMessages.save(scope, listedSince(paging.value!.since))
      pinned.learn(page.record)
      conversation.learn(page.record)
      state.value = 'ready'
      isRefused.value = false
      failure.forget()
      return true
    } catch (error) {
      if (!run.current || isCancellationError(error)) return false
      failure.explain(error)
      state.value = 'error'
      isRefused.value = [403, 404].includes(statusOf(error))
      return false
    } finally {
      load.end()
    }
  }

  function reload({ inSilence = false } = {}) {
    if (!inSilence) state.value = 'loading'
    const loaded = fetchNewest()
    newestPage = loaded
    return loaded
  }

  /** Messages from long ago are listed, which the pages haven't reached yet. */
  function hasGap() {
    const oldest = messages.list.value.find(message => !isPendingLocalMessage(message))
    return oldest !== undefined && placeInTime(oldest) < (paging.value?.since ?? '')
  }

  /** Whether it makes sense to go on. */
  async function fetchOlder() {
    const known = paging.value
    if (!known?.hasOlder) return false
    const run = older.start()
    const load = messages.load()
    const from = known.before ? { before: known.before } : { offset: listedSince(known.since).length }
    try {
      const reply = await apiService.getMessages(path, id, { limit: PAGE, ...from }, { signal: run.signal })
      // Above a list that has begun anew meanwhile it would leave a gap.
      if (!run.current || paging.value !== known) return run.current
      const page = conversation.readPage(reply)
      load.add(page.messages)
      paging.value = pagingAfter(page, known)
      return true
    } catch (error) {
      if (run.current) logger.error('Failed to load more messages:', error)
      return false
    } finally {
      load.end()
    }
  }

  async function loadOlder() {
    if (isLoadingOlder.value || !hasOlder.value) return
    isLoadingOlder.value = true
    let goesOn = true
    while (goesOn) {
      await newestPage
      goesOn = (await fetchOlder()) && hasGap()
    }
    isLoadingOlder.value = false
  }

  return {
    state,
    errorText: failure.text,
    isRefused,
    hasOlder,
    isLoadingOlder,

    async open() {
      if (messages.list.value.length) return
      const load = messages.load()
      try {
        const kept = await keptMessages.read(scope)
        if (!paging.value) load.add(kept)
      } catch (error) {
        logger.warn('Kept messages could not be read:', error)
      } finally {
        load.end()
      }
    },

    reload,

    loadOlder,

    async loadAround(messageId) {
      if (messages.find(messageId)) return true
      const run = around.start()
      const load = messages.load()
      try {
        const reply = accepted(
          await apiService.getMessageContext(path, id, messageId, 20, { signal: run.signal }),
        )
        const found = asRecord(reply.data ?? reply).messages
        if (!run.current || !Array.isArray(found)) return false
        if (found.some(message => String(message?.id) === messageId)) load.add(found)
        if (hasGap()) void loadOlder()
        return Boolean(messages.find(messageId))
      } catch (error) {
        if (run.current) logger.error('Messages around one could not be loaded:', error)
        return false
      } finally {
        load.end()
      }
    },

    addMissed(missed: ChatMessage[]) {
      const since = paging.value?.since ?? ''
      messages.load().add(missed.filter(message => placeInTime(message) >= since))
    },
  }
}
