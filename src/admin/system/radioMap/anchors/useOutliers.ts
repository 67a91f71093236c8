import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { useLoad } from '@/shell/loading/useLoad'
import { protectDraft } from '@/shell/recovery/typing'
import { adminFailureText, isUnclear } from '../../../frame/adminFailures'
import { adminRequest } from '../../../frame/adminRequest'
import {
  fingerprintKey,
  isSameAnchor,
  parseCellAnchors,
  parseWifiAnchors,
  type RadioAnchor,
} from '../radioAnchors'
import t from './anchorTexts'
import { checkAnchorGone, removeAnchorFromList, rollBackAnchor } from './rollBackAnchor'
import { useSecondPress } from './useSecondPress'

/** What has become of the last rollback of all. */
interface Outcome {
  done: number
  isStopped?: boolean
  /** The one of which the reply was lost: the next list shows whether it is gone. */
  unclear?: RadioAnchor
}

async function findOutliers(signal: AbortSignal): Promise<RadioAnchor[]> {
  const ask = (type: RadioAnchor['type']) =>
    adminRequest(`/${type}-fingerprint/map?outside=1&limit=500`, { signal })
  const [wifi, cells] = await Promise.all([
    ask('wifi').then(parseWifiAnchors),
    ask('cell').then(parseCellAnchors),
  ])
  return [...wifi, ...cells].sort((one, other) => one.lat - other.lat || one.lon - other.lon)
}

export const outlierName = (anchor: RadioAnchor) =>
  fingerprintKey(anchor) ||
  (anchor.type === 'cell' ? [anchor.mcc, anchor.mnc, anchor.lac, anchor.cid].join('-') : anchor.id)

/** The anchors that lie abroad, and how all of them are rolled back, one after the other. */
export function useOutliers(rolledBack: (anchor: RadioAnchor) => void) {
  const confirmation = useSecondPress()
  const outcome = shallowRef<Outcome>()
  const isRunning = ref(false)
  protectDraft(() => isRunning.value)
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  const list = useLoad(
    ({ signal }) => findOutliers(signal),
    () => t('outliers.failed'),
    adminFailureText,
  )
  const { content: anchors, state } = list
  const isListed = (anchor: RadioAnchor) => anchors.value?.some(other => isSameAnchor(anchor, other))

  /** Nobody has confirmed the list that comes now. It tells what the lost reply didn't. */
  watch(state, now => {
    confirmation.disarm()
    if (now !== 'ready' || !outcome.value?.unclear) return
    const { unclear, done, isStopped } = outcome.value
    const isGone = !isListed(unclear)
    outcome.value = { done: done + Number(isGone), isStopped }
    if (isGone) rolledBack(unclear)
  })

  async function rollBackAll(): Promise<Outcome> {
    let done = 0
    for (const anchor of anchors.value!) {
      if (isLeft) break
      if (!fingerprintKey(anchor) || !isListed(anchor)) continue
      try {
        // What has become of it, and of the sign-in, tells the list that is loaded afterwards.
        const how = { keepsSignIn: true, isSuccessOptional: true }
        done += Number(await rollBackAnchor(anchor, how))
      } catch (failure) {
        return { done, isStopped: true, unclear: isUnclear(failure) ? anchor : undefined }
      }
      removeAnchorFromList(list, anchor)
      rolledBack(anchor)
    }
    return { done }
  }

  async function pressAll() {
    if (isRunning.value || !anchors.value?.length || !confirmation.press()) return
    outcome.value = undefined
    isRunning.value = true
    outcome.value = await rollBackAll()
    isRunning.value = false
    // There may be more than one list holds, and a failure leaves open what is still there.
    await list.load()
  }

  return {
    ...list,
    isArmed: confirmation.isArmed,
    disarm: confirmation.disarm,
    ignoreHeldKey: confirmation.ignoreHeldKey,
    isRunning,
    pressAll,
    /** Takes away what was rolled back elsewhere, also from a list that is on its way. */
    remove(anchor: RadioAnchor) {
      removeAnchorFromList(list, anchor)
      if (state.value === 'loading' && anchors.value) void list.load()
    },
    isGone: (anchor: RadioAnchor) => checkAnchorGone(list, anchor),
    outcomeText: computed(() => {
      if (!outcome.value) return ''
      const { done, isStopped, unclear } = outcome.value
      if (unclear) return t('outliers.rollbackAllUnclear', { done, name: outlierName(unclear) })
      return t(isStopped ? 'outliers.rollbackAllStopped' : 'outliers.rollbackAllDone', { done })
    }),
  }
}
