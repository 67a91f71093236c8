import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { smartLocation } from '@/phone/smartLocation'

const inOrder = createSerialQueue()
let isContributing = false

/** While the map is in view, the phone adds to the record of where phones can be located, if its owner allows it. */
export function useMapCoverageContribution() {
  if (!isNativeShell()) return
  watchPageVisibility(inSight => {
    if (inSight === isContributing) return
    isContributing = inSight
    void inOrder(() => smartLocation.setMapCoverageContribution(inSight))
  })
}
