import { useLatest } from '@/lib/useLatest'
import { activeRequest } from '@/location/activeRequest'
import { isDriving } from '@/requests/steps/nextStep'
import { useAuthStore } from '@/server/auth/authStore'
import { checkServedRequest } from './navigator/requestLink'

const asking = useLatest()

/**
 * When the phone has ended the application during a drive, whoever waits there sees the helper stand still until the
 * positions go on. False when that has to be tried again. Who drives to nobody loads none of what sends positions.
 */
export async function resumeInterruptedPositions(): Promise<boolean> {
  const requestId = await activeRequest.findInterrupted()
  const me = useAuthStore().user?.id
  if (!requestId || !me) return true
  const run = asking.start()
  const served = await checkServedRequest(me, requestId, run)
  if (served === 'unknown' || !run.current) return false

  if (typeof served === 'object' && isDriving(served)) {
    const { resumePositions } = await import('@/requests/steps/ownDrive')
    return resumePositions(requestId)
  }
  const { backgroundLocation } = await import('@/location/backgroundLocation')
  await backgroundLocation.forgetInterruptedRequest()
  // One that another helper has now may never have been this person's: several people use a phone.
  if (run.current && (served === 'cancelled' || served === 'over')) {
    const { announceDriveEnd } = await import('./navigator/announceDriveEnd')
    void announceDriveEnd(served)
  }
  return true
}
