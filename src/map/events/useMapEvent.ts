import { shallowRef, watch } from 'vue'
import { createResendKey } from '@/lib/resendKey'
import { apiService } from '@/server/api/apiService'
import { acknowledged } from '@/server/api/replies'
import { fetchIfExists, statusOf } from '@/server/api/requestErrors'
import { failureText } from '@/shell/errorTexts/failureText'
import { useLoad } from '@/shell/loading/useLoad'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import t from './eventTexts'
import { readComment, readComments, readMapEvent, readVotes, type MapEvent } from './mapEvent'

interface Surroundings {
  /** What the map knows of it, which hears of every answer that others give. */
  known: () => MapEvent | undefined
  sayChanged: () => void
  sayRemoved: () => void
}

/** One event on the road, with what others say about it. */
export function useMapEvent(id: string, { known, sayChanged, sayRemoved }: Surroundings) {
  const toast = useToast()
  const event = useLoad(async run => {
    const found = await fetchIfExists(async () => readMapEvent(await apiService.getMapEvent(id, run)))
    if (!found && run.current) {
      toast.info(t('gone'))
      sayRemoved()
    }
    return found
  })
  watch(known, newest => newest && (event.content.value = newest), { immediate: true })
  const comments = useLoad(async run => readComments(await apiService.getMapEventComments(id, run)))

  const sayWhy = (failure: unknown, fallback: string) =>
    void toast.error(failureText(failure, fallback), t('error'))

  const voting = useSending<'confirm' | 'report'>(
    async (run, vote) => {
      const votes = readVotes(await apiService.voteMapEvent(id, vote, run))
      const { confirmations: confirmations_count, reports: reports_count } = votes
      if (event.content.value)
        event.content.value = { ...event.content.value, confirmations_count, reports_count }
      sayChanged()
    },
    () => t('voteFailed'),
    (failure, fallback) => {
      if (statusOf(failure) === 401) toast.error(t('signInToVote'), t('signInNeeded'))
      else sayWhy(failure, fallback)
    },
  )

  const text = shallowRef('')
  const resendKey = createResendKey()
  const commenting = useSending(
    async run => {
      const message = text.value.trim()
      const reply = await apiService.addMapEventComment(id, message, resendKey.of(message), run)
      const comment = readComment(reply)
      resendKey.forget()
      if (text.value.trim() === message) text.value = ''
      if (!comment) return void comments.load()
      // Sent again, it may have come with the others already.
      const others = comments.content.value?.filter(({ id }) => id !== comment.id) ?? []
      comments.content.value = [...others, comment]
    },
    () => t('sendFailed'),
    sayWhy,
  )

  const removing = useSending(
    async run => {
      acknowledged(await apiService.deleteMapEvent(id, run))
      sayRemoved()
    },
    () => t('removeFailed'),
  )

  return { event, comments, voting, text, commenting, removing }
}
