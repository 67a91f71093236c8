import { computed, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter, type RouteLocationRaw } from 'vue-router'
import { useChosen } from '@/shell/loading/useChosen'
import { useMedia } from '@/ui/useMedia'
import type { CityRoom } from '../groupContracts'
import type { useJoinedCityRooms } from './useJoinedCityRooms'

/** The room that the address names. */
export function useChosenRoom({ find, add, remove, state }: ReturnType<typeof useJoinedCityRooms>) {
  const route = useRoute()
  const router = useRouter()
  const { chosen, close } = useChosen('chat', find)

  /** Whoever has been removed from the room before their eyes stays there, to read why. */
  const lost = shallowRef<CityRoom>()
  watch(chosen, (room, before) => (lost.value = room ? undefined : before), { flush: 'sync' })
  const room = computed(() => chosen.value ?? (lost.value?.id === route.query.chat ? lost.value : undefined))

  /** Until the service has told it, nobody knows whether there is such a room. */
  const isTold = ref(false)
  watch(state, now => (isTold.value ||= now === 'ready'))

  const isBesideList = useMedia('(min-width: 1024px)')
  /** Only a room that covers the list needs a way back to it. */
  const wayTo = ({ id }: CityRoom): RouteLocationRaw => ({
    query: { chat: id },
    replace: isBesideList.value,
  })

  return {
    room,
    isLost: computed(() => Boolean(room.value && !chosen.value)),
    isAwaited: computed(() => Boolean(route.query.chat) && !room.value && !isTold.value),
    wayTo,
    close,
    /** Whoever reads or writes elsewhere by the time of the reply goes on there. */
    enter(joined: CityRoom, mayLead = true) {
      add(joined)
      if (mayLead) void router.push(wayTo(joined))
    },
    leave({ id }: CityRoom) {
      remove(id)
      lost.value = undefined
      close()
    },
  }
}
