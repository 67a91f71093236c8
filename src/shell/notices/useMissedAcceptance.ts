import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { wsService } from '@/server/live/wsService'
import { lazyFeatures } from '../root/lazyFeatures'
import { isAcceptanceRead } from './readAcceptances'
import { responseDialogs, openAcceptanceDialog } from './responseNotices'

/** Whoever was chosen while nobody could tell them, or by two people at once, learns of it all the same. */
export function useMissedAcceptance() {
  const router = useRouter()
  const asking = useLatest()
  /** The list of the person's offers shows who waits for them. */
  const isWanted = () =>
    wsService.isConnected &&
    !responseDialogs.acceptance.isOpen &&
    router.currentRoute.value.name !== 'my-responses'

  const ask = mergedReload(async () => {
    const run = asking.start()
    const find = async () => (await lazyFeatures.awaiting()).fetchRequestsToSetOutFor(run)
    const awaiting = await find().catch(() => []) // the next connection asks again
    if (!run.current || !isWanted()) return
    // The request and its chat show it, too.
    const { requestId } = router.currentRoute.value.params
    const missed = awaiting.find(({ id }) => id !== requestId && !isAcceptanceRead(id))
    if (!missed) return
    const { id, problem_type, user } = missed
    openAcceptanceDialog({ requestId: id, problemType: problem_type, ownerName: user?.full_name })
  })

  watch(isWanted, now => now && ask(), { immediate: true })
}
