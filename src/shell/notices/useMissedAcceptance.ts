import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { wsService } from '@/server/live/wsService'
import { otherRooms } from '../root/otherRooms'
import { isAcceptanceRead } from './readAcceptances'
import { responseNotices, showAcceptance } from './responseNotices'

/** Whoever was chosen while nobody could tell them, or by two people at once, learns of it all the same. */
export function useMissedAcceptance() {
  const router = useRouter()
  const asking = useLatest()
  /** The list of the person's offers shows who waits for them. */
  const isTold = () => responseNotices.acceptance.isOpen || router.currentRoute.value.name === 'my-responses'

  const ask = mergedReload(async () => {
    if (isTold()) return
    const run = asking.start()
    const before = router.currentRoute.value
    const find = async () => (await otherRooms.awaiting()).findAwaiting(run)
    const awaiting = await find().catch(() => []) // the next connection asks again
    if (!run.current || isTold()) return
    // The request and its chat show it, too; whoever has left them since may have set out.
    const shown = [before, router.currentRoute.value].map(({ params }) => params.requestId)
    const missed = awaiting.find(({ id }) => !shown.includes(id) && !isAcceptanceRead(id))
    if (!missed) return
    const { id, problem_type, user } = missed
    showAcceptance({ requestId: id, problemType: problem_type, ownerName: user?.full_name })
  })

  watch(
    () => wsService.isConnected && !responseNotices.acceptance.isOpen,
    isWanted => isWanted && ask(),
    { immediate: true },
  )
}
