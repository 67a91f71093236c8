import { logger } from '@/server/logger'
import { otherRooms } from '../root/otherRooms'

/** Removes answers of the assistant that are kept on the device past their time. */
export async function runRetentionSweep() {
  try {
    const [{ sweepExpiredAssistantDeliveries }, journal] = await Promise.all([
      import('@/server/device/assistantDeliveries'),
      otherRooms.adminAssistantJournal?.(),
    ])
    await Promise.all([
      sweepExpiredAssistantDeliveries(new Date()),
      journal?.sweepExpiredAdminAssistantTurns(Date.now()),
    ])
  } catch (error) {
    logger.warn('Assistant delivery retention sweep failed', error)
  }
}
