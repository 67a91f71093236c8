import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { whileInSight } from '@/lib/whileInSight'
import { smartLocation } from '@/phone/smartLocation'

const inOrder = createSerialQueue()
let isContributing = false

/** While somebody looks at a map, their phone helps to learn where it can be located, if its owner lets it. */
export function useMapCoverage() {
  if (!isNativeShell()) return
  whileInSight(inSight => {
    if (inSight === isContributing) return
    isContributing = inSight
    void inOrder(() => smartLocation.setMapCoverageContribution(inSight))
  })
}
