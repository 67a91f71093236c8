import IconAsked from '~icons/ph/clock-user'
import IconFriend from '~icons/ph/user-check'
import IconAdd from '~icons/ph/user-plus'
import { computed, type Ref } from 'vue'
import { useFriendships } from '@/friends/useFriendships'
import t from './headerTexts'
import type { Partner } from './partner'

/** How the partner stands to the person, with its sign and words; null until that is known. */
export function usePartnerFriendship(partner: Readonly<Ref<Partner | null>>) {
  const { friendshipWith, addFriend } = useFriendships()

  const friendship = computed(() => {
    const state = friendshipWith(partner.value?.id)
    if (!state || state === 'unknown') return null
    const { icon, text } = {
      none: { icon: IconAdd, text: 'addFriend' },
      asking: { icon: IconAdd, text: 'addFriendSending' },
      asked: { icon: IconAsked, text: 'friendRequestSent' },
      friend: { icon: IconFriend, text: 'alreadyFriends' },
    }[state] as { icon: typeof IconAdd; text: Parameters<typeof t>[0] }
    return { state, icon, label: t(text) }
  })
  const addPartner = () => partner.value && void addFriend(partner.value.id)
  return { friendship, addPartner }
}
