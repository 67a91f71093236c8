import { logger } from '@/server/logger'

/** Removes answers of the assistant that are kept on the device past their time, those of administrators too. */
export async function runRetentionSweep() {
  try {
    const [{ sweepExpiredAssistantDeliveries }, { sweepExpiredAdminAssistantTurns }] = await Promise.all([
      import('@/server/device/assistantDeliveries'),
      import('@/server/device/adminAssistantTurns'),
    ])
    await Promise.all([sweepExpiredAssistantDeliveries(), sweepExpiredAdminAssistantTurns()])
  } catch (error) {
    logger.warn('Assistant delivery retention sweep failed', error)
  }
}
