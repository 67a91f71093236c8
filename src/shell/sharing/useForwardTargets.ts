import { computed } from 'vue'
import { apiService } from '@/server/api/apiService'
import { readReplyList } from '@/server/api/replies'
import { useLoad } from '../loading/useLoad'
import { lazyFeatures } from '../root/lazyFeatures'
import { buildForwardTargets, type ForwardTargetKind } from './forwardTargets'

/** The chat that something comes from. */
interface Source {
  sourceKind: ForwardTargetKind
  sourceChatId: string
  /** Of a direct chat, the other one in it. */
  sourceParticipantId?: string
}

/** What `ForwardMessageDialog` lets people choose from. */
export function useForwardTargets(t: (text: 'partialLoad' | 'loadError') => string, source?: () => Source) {
  const {
    content: found,
    state,
    load,
  } = useLoad(
    () => fetchTargets(source?.()),
    () => t('loadError'),
  )
  const targets = computed(() => found.value?.targets ?? [])
  const isLoading = computed(() => state.value === 'loading')
  const loadError = computed(() => {
    if (isLoading.value || found.value?.isWhole) return ''
    return t(targets.value.length ? 'partialLoad' : 'loadError')
  })
  return { found, targets, isLoading, loadError, load }
}

/** One of the two lists is better than none. */
async function fetchTargets(source?: Source) {
  const [chats, friends] = await Promise.all([
    fetchChats().catch(() => null),
    fetchFriends().catch(() => null),
  ])
  // Without the chats nobody can tell which friends have one already.
  const isUseless = source && !chats
  return {
    targets: isUseless ? [] : buildForwardTargets({ chats, friends, ...source }),
    isWhole: Boolean(chats && friends),
  }
}
const fetchChats = async () => readReplyList(await apiService.getForwardTargets(), 'targets') ?? []
const fetchFriends = async () => (await lazyFeatures.friends()).fetchFriends()
