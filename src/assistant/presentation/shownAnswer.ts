import * as v from 'valibot'
import { sessionStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { DELIVERY_IDENTITY_FIELDS } from '@/server/device/assistantDeliveries'
import {
  ASSISTANT_DELIVERY_POLICY,
  markPresented,
  releasePresentation,
  renewPresentation,
  type ClaimedDelivery,
} from '../delivery/deliveryClient'

const PLACE = 'assistant.shownAnswer'
const Shown = v.object(v.entriesFromList([...DELIVERY_IDENTITY_FIELDS, 'presentationClaimId'], v.string()))

/** A page that is reloaded has no time to give its answer back: the next one in the tab does it. */
export async function releaseLeftoverClaim() {
  const left = v.safeParse(Shown, parseJson(sessionStore.read(PLACE) ?? ''))
  sessionStore.remove(PLACE)
  if (left.success) await releasePresentation(left.output).catch(() => false)
}

/**
 * An answer on screen. Its claim is renewed, so that no other window shows it meanwhile. It ends once: it has been seen,
 * and its text goes from the device, or it is given back to be shown later.
 */
export function holdAnswerClaim(delivery: ClaimedDelivery, lost: () => void) {
  let ending: Promise<boolean> | undefined
  const claim = JSON.stringify(v.parse(Shown, delivery))
  sessionStore.write(PLACE, claim)

  /** False when another window may show it by now. */
  const renew = async () => (await renewPresentation(delivery).catch(() => false)) || Boolean(ending)
  const beat = setInterval(
    async () => (await renew()) || lost(),
    ASSISTANT_DELIVERY_POLICY.presentationClaimHeartbeatMs,
  )

  const giveBack = () => releasePresentation(delivery).catch(() => false)
  async function markSeen() {
    const isSeen = await markPresented(delivery).catch(() => false)
    if (!isSeen) await giveBack()
    return isSeen
  }
  const end = (way: () => Promise<boolean>) => () => {
    clearInterval(beat)
    return (ending ??= way().finally(forgetClaim))
  }
  /** Another answer may be on screen by now. */
  const forgetClaim = () => sessionStore.read(PLACE) === claim && sessionStore.remove(PLACE)
  return {
    delivery,
    renew,
    /** False when it isn't certain that it was marked: it may be shown again. */
    markSeen: end(markSeen),
    giveBack: end(giveBack),
  }
}
export type AnswerClaim = ReturnType<typeof holdAnswerClaim>
