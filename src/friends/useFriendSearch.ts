import { computed, ref, watch, type Ref } from 'vue'
import { readPhone } from '@/accounts/entry/identity'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { readFoundPeople } from './friendsContract'
import { reloadOnFriendshipChange } from './friendshipChanges'

/** How long somebody who is typing is left alone, in milliseconds. */
const TYPING_MS = 300

/** Looks for people by name or phone number while somebody types. */
export function useFriendSearch(isOpen: Ref<boolean>) {
  const query = ref('')
  const sought = computed(() => query.value.trim())
  const isLongEnough = computed(() => sought.value.length >= 2)
  /** What the people on the screen were found for. */
  const foundFor = ref('')

  const found = useLoad(async run => {
    const text = sought.value
    if (text !== foundFor.value) await pause(TYPING_MS, run.signal)
    if (!run.current) return []
    const people = readFoundPeople(await apiService.searchUsersForFriends(readPhone(text) ?? text, run))
    if (run.current) foundFor.value = text
    return people
  })
  watch(sought, () => {
    found.content.value = null
    if (isLongEnough.value) void found.load()
  })
  /** How people stand to each other changes while they are shown. */
  const renew = () => isOpen.value && isLongEnough.value && found.state.value !== 'loading' && found.load()
  watch(isOpen, renew)
  reloadOnFriendshipChange(renew, () =>
    Boolean(found.content.value?.some(person => person.friendship_status)),
  )

  return { query, isLongEnough, found }
}
