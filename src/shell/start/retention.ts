import { logger } from '@/server/logger'

/** Lets nothing stay on the device longer than it may. */
export async function runRetentionSweep() {
  try {
    const { sweepExpiredAnswers } = await import('@/server/device/sweepExpiredAnswers')
    await sweepExpiredAnswers()
  } catch (error) {
    logger.warn('Assistant delivery retention sweep failed', error)
  }
}
