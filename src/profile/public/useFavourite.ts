import { apiService } from '@/server/api/apiService'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { parseFavoriteAck, parseFavoriteStatus } from './publicProfileContract'
import t from './publicProfileTexts'

/** Whether somebody is a favourite of the signed-in person. */
export function useFavourite(userId: string) {
  const toast = useToast()
  const {
    content: isFavourite,
    state,
    load,
  } = useLoad(
    async run => parseFavoriteStatus(await apiService.getUserFavoriteStatus(userId, run)),
    () => t('favouriteUnavailable'),
  )
  const { isSending: isChanging, send: toggle } = useSending(
    async run => {
      const isAdding = !isFavourite.value
      const change = isAdding ? apiService.addUserFavorite : apiService.removeUserFavorite
      isFavourite.value = parseFavoriteAck(await change(userId, run), userId, isAdding)
    },
    () => t('favouriteFailed'),
    (_, words) => {
      toast.error(words, t('favouriteTitle'))
      // The service may have it although the reply was lost.
      void load()
    },
  )
  void load()
  return { isFavourite, state, load, isChanging, toggle }
}
