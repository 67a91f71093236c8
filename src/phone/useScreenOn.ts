import { effectScope, watchEffect, type Ref } from 'vue'
import { isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { useLatest } from '@/lib/useLatest'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { logger } from '@/server/logger'

interface ScreenKeepAwakePlugin {
  enable(): Promise<unknown>
  disable(): Promise<unknown>
}
const plugin = nativePlugin<ScreenKeepAwakePlugin>('ScreenKeepAwake')

interface Hold {
  release(): Promise<unknown>
}

/** The phone has one switch for all who want its screen on: the last of them turns it off. */
let wanting = 0

async function holdPhoneScreen(): Promise<Hold> {
  wanting++
  const release = async () => {
    if (!--wanting) await phoneAnswer(() => plugin.disable())
  }
  try {
    await phoneAnswer(() => plugin.enable())
    return { release }
  } catch (failure) {
    wanting--
    throw failure
  }
}

/** Nothing where neither the phone nor the browser can do it. */
async function holdScreen(): Promise<Hold | WakeLockSentinel | undefined> {
  if (isNativeShell()) {
    try {
      return await holdPhoneScreen()
    } catch (failure) {
      logger.warn('The phone doesn’t keep its screen on:', failure)
    }
  }
  return navigator.wakeLock?.request('screen')
}

const letGo = (hold?: Hold) =>
  void hold?.release().catch(failure => logger.warn('The screen stays on:', failure))

/**
 * Keeps the screen on for as long as the component lives and its page is in sight. Returns a function that tries again,
 * for when the person needs it most: browsers refuse it at times.
 */
export function useScreenOn() {
  const attempt = useLatest()
  let held: Hold | undefined

  async function keepOn() {
    if (held || document.hidden) return
    const run = attempt.start()
    try {
      const hold = await holdScreen()
      if (!run.current) return letGo(hold)
      held = hold
      if (hold && 'onrelease' in hold) hold.onrelease = () => renew(hold)
    } catch (refusal) {
      if ((refusal as Error).name !== 'NotAllowedError') logger.warn('The screen may turn off:', refusal)
    }
  }
  /** The browser has taken it back by itself. */
  function renew(lost: Hold) {
    if (held !== lost) return
    held = undefined
    void keepOn()
  }

  watchPageVisibility(inSight => {
    if (inSight) return void keepOn()
    attempt.end()
    const hold = held
    held = undefined
    letGo(hold)
  })
  return keepOn
}

/** The same only while something goes on that nobody touches the phone for, such as listening. */
export function useScreenOnWhile(goesOn: Readonly<Ref<boolean>>) {
  watchEffect(onCleanup => {
    if (!goesOn.value) return
    const meanwhile = effectScope()
    meanwhile.run(useScreenOn)
    onCleanup(() => meanwhile.stop())
  })
}
