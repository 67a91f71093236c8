import { ref, shallowRef } from 'vue'
import { asRecord } from '@/lib/records'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { HelpRequest } from '../records'
import { accepted, failureText } from '../replies'
import t from './myRequestsTexts'

const timeOf = ({ created_at }: HelpRequest) => Date.parse(created_at) || 0

/** The person's own requests, the newest first, and what happens to them. */
export function useMyRequests() {
  const toast = useToast()
  const requests = shallowRef<HelpRequest[]>([])
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const errorText = ref('')
  /** Of completed requests: whether the helper has been rated. */
  const rated = ref<Record<string, boolean>>({})
  const friends = ref<Record<string, 'friend' | 'asked'>>({})
  const loading = useLatest()

  async function load() {
    const run = loading.start()
    state.value = 'loading'
    try {
      const [reply, friendList] = await Promise.all([
        apiService.getMyRequests(),
        apiService.getFriends(run).catch(() => null),
      ])
      if (!run.current) return
      const { data } = accepted(reply)
      requests.value = readRequests(Array.isArray(data) ? data : reply)
      friends.value = { ...friends.value, ...readFriends(friendList) }
      state.value = 'ready'
      await loadRatings(run.signal)
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('The requests could not be loaded', error)
      errorText.value = failureText(error, '')
      state.value = 'error'
    }
  }

  async function loadRatings(signal: AbortSignal) {
    const completed = requests.value.filter(({ status, helper_id }) => status === 'completed' && helper_id)
    await Promise.all(
      completed.map(async ({ id }) => {
        const reply = asRecord(await apiService.getRatingStatus(id, { signal }).catch(() => null))
        const status = asRecord(reply.data).currentUserHasRated ?? reply.currentUserHasRated
        if (!signal.aborted && typeof status === 'boolean') rated.value[id] = status
      }),
    )
  }

  async function addFriend(helperId: string) {
    friends.value[helperId] = 'asked'
    try {
      const reply = accepted(await apiService.sendFriendRequest(helperId))
      const status = asRecord(reply.data).status ?? reply.status
      if (status === 'accepted') friends.value[helperId] = 'friend'
    } catch (error) {
      delete friends.value[helperId]
      if (!isCancellationError(error)) toast.error(failureText(error, t('friendRequestError')))
    }
  }

  const vibrate = (...pattern: number[]) => {
    if (navigator.userActivation?.hasBeenActive !== false) navigator.vibrate?.(pattern)
  }
  /** Events of different age have different names. */
  function hearSettingOut() {
    toast.info(t('realtime.enRoute'))
    void load()
  }
  useSocketEvents({
    new_response: load,
    'response:new': load,
    'response:cancelled': load,
    response_accepted: load,
    response_rejected: load,
    'helper:enRoute': hearSettingOut,
    'helper:en_route': hearSettingOut,
    'helper:arrived'(event) {
      vibrate(200, 100, 200)
      toast.success(
        t('realtime.helperArrived', { name: String(asRecord(event).helperName || t('helperFallback')) }),
      )
      void load()
    },
    'helpRequest:helperMarkedDone'() {
      vibrate(300)
      toast.success(t('realtime.helperDone'))
      void load()
    },
    'helpRequest:completed': load,
    'payment:receiver_confirmed': load,
    'socket:connected': load,
  })
  void load()

  return { requests, state, errorText, rated, friends, load, addFriend }
}

function readRequests(list: unknown): HelpRequest[] {
  const rows = (Array.isArray(list) ? list : []) as (HelpRequest & { createdAt?: string })[]
  return rows
    .filter(row => row?.id)
    .map(row => ({ ...row, created_at: row.createdAt ?? row.created_at }))
    .sort((one, other) => timeOf(other) - timeOf(one))
}

function readFriends(reply: unknown): Record<string, 'friend'> {
  const { data } = asRecord(reply)
  const ids = (Array.isArray(data) ? data : []).map(
    row => asRecord(asRecord(row).friend).id ?? asRecord(row).id,
  )
  return Object.fromEntries(ids.filter(Boolean).map(id => [String(id), 'friend']))
}
