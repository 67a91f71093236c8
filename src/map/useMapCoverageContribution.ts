import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { smartLocation } from '@/phone/smartLocation'

const inOrder = createSerialQueue()
let isContributing = false

/** While somebody looks at a map, their phone helps to learn where it can be located, if its owner lets it. */
export function useMapCoverageContribution() {
  if (!isNativeShell()) return
  watchPageVisibility(inSight => {
    if (inSight === isContributing) return
    isContributing = inSight
    void inOrder(() => smartLocation.setMapCoverageContribution(inSight))
  })
}
