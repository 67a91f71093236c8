import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'

const NAME = 'BackgroundLocation'
const plugin = nativePlugin<{ stop(): Promise<unknown> }>(NAME)

/** The tracking of former versions, which may still be running. Nothing starts it any more. */
export const backgroundLocationPlugin = {
  async stop() {
    if (!hasNativePlugin(NAME)) return { success: true, message: 'Not running' }
    await phoneAnswer(() => plugin.stop())
    return { success: true }
  },
}
