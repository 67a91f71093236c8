import { computed, ref } from 'vue'
import { isRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { canReachApi } from '@/server/api/reachability'
import { readReplyList } from '@/server/api/replies'
import { isCancellationError, isUnanswered, statusOf } from '@/server/api/requestErrors'
import { unshared } from '@/server/api/requestOptions'
import type { ChatMessage } from '@/server/device/chatMessages'
import { logger } from '@/server/logger'
import { useLoadFailure } from '@/shell/loading/useLoadFailure'
import t from '../chatTexts'
import type { Chat, HistoryLoader } from '../conversation/chat'
import { forgetChat } from '../conversation/forgetChat'
import { messageCache } from '../conversation/messageCache'
import { createPaging, NEWEST_PAGE } from './createPaging'

/** The messages of a chat, as they come from the device and page by page from the service. */
export function createHistory({ conversation, messages, pinned }: Chat): HistoryLoader {
  const { path, id, scope, me, kind, destination, refusal, traits } = conversation
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const failure = useLoadFailure(
    () => reload({ inSilence: true }),
    () => t('brokenHistory'),
  )
  const isCutOff = ref(false)
  const isLoadingOlder = ref(false)
  const hasFailedOlder = ref(false)
  const paging = createPaging(messages)
  const [newest, older, around] = [useLatest(), useLatest(), useLatest()]
  let newestPage: Promise<unknown> = Promise.resolve()

  async function open() {
    if (messages.list.value.length) return
    const load = messages.load()
    try {
      const kept = await messageCache.read(scope)
      if (!paging.reach.value) load.add(kept)
    } catch (error) {
      logger.warn('Kept messages could not be read:', error)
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

  async function fetchNewest() {
    const { signal } = newest.start()
    const load = messages.load()
    try {
      const query = { ...NEWEST_PAGE, offset: traits.newestOffset }
      const reply = await apiService.getMessages(path, id, query, { ...unshared, signal })
      if (signal.aborted) return false
      const page = conversation.readPage(reply)
      paging.showNewest(page, load)
      messageCache.save(scope, paging.listed())
      pinned.learn(reply) // it may also say that beside the chat
      conversation.learn(page.record)
      state.value = 'ready'
      refusal.value = null
      isCutOff.value = false
      failure.forget()
      hasFailedOlder.value = false
      if (paging.hasGap()) void loadOlder() // an outage had ended that
      return true
    } catch (error) {
      if (isCancellationError(error, { signal })) return false
      failure.explain(error)
      const isLost = isUnanswered(error)
      const isReached = !isLost || (await canReachApi())
      if (signal.aborted) return false
      if (isLost && isReached) failure.text.value = '' // it speaks of a missing connection
      state.value = 'error'
      isCutOff.value = !isReached
      const status = statusOf(error)
      if (status === 403 || status === 404) refusal.value = status
      if (conversation.blocked.value?.isGone) leaveNothing()
      return false
    } finally {
      load.end()
    }
  }

  function leaveNothing() {
    messages.clear()
    pinned.learn({ pinnedMessageId: null })
    forgetChat({ ownerUserId: me, chatType: kind, ...destination }).catch(error =>
      logger.warn('Something of a closed chat stays on the device:', error),
    )
  }

  async function loadOlder() {
    if (isLoadingOlder.value || !paging.hasOlder.value) return
    isLoadingOlder.value = true
    hasFailedOlder.value = false
    let goesOn = true
    while (goesOn) {
      await newestPage
      goesOn = (await fetchOlder()) && paging.hasGap()
    }
    isLoadingOlder.value = false
  }

  /** Whether it makes sense to go on. */
  async function fetchOlder() {
    const reach = paging.reach.value
    if (!reach?.hasOlder) return false
    const { signal } = older.start()
    const load = messages.load()
    try {
      const reply = await apiService.getMessages(path, id, paging.next(reach), { signal })
      if (signal.aborted) return false
      // Above a list that has begun anew meanwhile it would leave a gap.
      if (paging.reach.value === reach) paging.addOlder(conversation.readPage(reply), load)
      return true
    } catch (error) {
      if (isCancellationError(error, { signal })) return false
      logger.error('Failed to load more messages:', error)
      hasFailedOlder.value = true
      return false
    } finally {
      load.end()
    }
  }

  async function loadAround(messageId: string) {
    if (messages.find(messageId)) return true
    const { signal } = around.start()
    const load = messages.load()
    try {
      const reply = await apiService.getMessageContext(path, id, messageId, 20, { signal })
      const found: ChatMessage[] | undefined = readReplyList(reply, 'messages')?.filter(isRecord)
      if (signal.aborted || !found) return false
      if (found.some(message => String(message.id) === messageId)) load.add(found)
      if (paging.hasGap()) void loadOlder()
      return Boolean(messages.find(messageId))
    } catch (error) {
      if (!isCancellationError(error, { signal })) logger.error('A message could not be looked up:', error)
      return false
    } finally {
      load.end()
    }
  }

  return {
    state,
    errorText: failure.text,
    isRefused: computed(() => refusal.value !== null),
    isCutOff,
    hasOlder: paging.hasOlder,
    isLoadingOlder,
    hasFailedOlder,
    open,
    reload,
    loadOlder,
    loadAround,
    isDeleted: message =>
      state.value === 'ready' &&
      !messages.find(message.id) &&
      (!paging.hasOlder.value || paging.isWithin(message)),
    addMissed: missed => messages.load().add(missed.filter(paging.isWithin)),
  }
}
