import { computed, onScopeDispose, ref } from 'vue'
import { pause } from '@/lib/pause'
import type { SupportStatus } from '@/profile/support/supportTicketContract'

const REST_MS = 500

/**
 * The status that operators choose for a ticket. The person hears of each one that is sent, and arrow keys pass many:
 * so it is sent half a second after the last choice, and at once when the ticket is left.
 */
export function useStatusChoice(
  held: () => SupportStatus | undefined,
  send: (status: SupportStatus) => Promise<unknown>,
  /** Carries out the whole change; not again while it is under way. */
  change: (steps: () => Promise<unknown>) => Promise<unknown>,
) {
  const chosen = ref<SupportStatus>()
  let chosenAt = 0
  const leaving = new AbortController()
  onScopeDispose(() => leaving.abort())

  async function rest() {
    while (!leaving.signal.aborted && Date.now() < chosenAt + REST_MS)
      await pause(chosenAt + REST_MS - Date.now(), leaving.signal)
  }
  /** What is chosen while one status is on its way goes out after it. */
  async function sendLast() {
    let sent = held()
    for (await rest(); chosen.value && chosen.value !== sent; await rest()) {
      sent = chosen.value
      await send(sent)
    }
  }
  return computed({
    get: () => chosen.value ?? held(),
    async set(status) {
      const isUnderWay = Boolean(chosen.value)
      chosen.value = status
      chosenAt = Date.now()
      if (isUnderWay) return
      await change(sendLast)
      chosen.value = undefined
    },
  })
}
