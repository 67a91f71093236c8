import { onScopeDispose } from 'vue'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { pause } from '@/lib/pause'
import { logger } from '@/server/logger'

interface OrientationPlugin {
  orientation(): Promise<{ type: string }>
  lock(options: { orientation: string }): Promise<void>
  unlock(): Promise<void>
}
const plugin = nativePlugin<OrientationPlugin>('ScreenOrientation')

/** Browsers know it, TypeScript doesn't. */
type LockableOrientation = ScreenOrientation & { lock?(orientation: string): Promise<void> }

/** The phone needs a moment to turn before it may turn by itself again. */
const TURNING_MS = 180

async function turnPhone() {
  const { type } = await plugin.orientation()
  await plugin.lock({ orientation: 'landscape' })
  return async () => {
    await plugin.lock({ orientation: type })
    await pause(TURNING_MS)
    await plugin.unlock()
  }
}
async function turnBrowser() {
  const orientation = screen.orientation as LockableOrientation | undefined
  if (!orientation?.lock) return
  await orientation.lock('landscape')
  return () => orientation.unlock()
}

/** Holds the screen sideways for a film, until it is released or left. One step waits for the other. */
export function useLandscapeLock() {
  const inTurn = createSerialQueue()
  let turnBack: (() => unknown) | undefined

  const hold = () =>
    inTurn(async () => {
      if (turnBack) return
      try {
        turnBack = await (isNativeShell() ? turnPhone() : turnBrowser())
      } catch (error) {
        logger.warn('The screen could not be turned for a film', error)
      }
    })
  const release = () =>
    inTurn(async () => {
      const back = turnBack
      turnBack = undefined
      try {
        await back?.()
      } catch (error) {
        logger.warn('The screen could not be turned back after a film', error)
      }
    })
  onScopeDispose(release)
  return { hold, release }
}
