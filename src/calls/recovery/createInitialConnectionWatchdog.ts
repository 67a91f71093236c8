import type { Call } from '../call'

interface Options {
  call: Call
  timeoutMs?: number
  onTimeout: () => void
}

/** For a call that both want from now on: it doesn't wait for ever for a way between the two devices. */
export function createInitialConnectionWatchdog({ call, timeoutMs = 40_000, onTimeout }: Options) {
  const timer = setTimeout(() => call.state.hasConnected || onTimeout(), timeoutMs)
  call.whenOver(() => clearTimeout(timer))
}
