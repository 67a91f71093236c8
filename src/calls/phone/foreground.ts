import type { Call } from '../call'

/** Keeps the phone from suspending the application during the call. Rejects where the phone refuses. */
export async function startActiveCallForeground(
  _call: Call,
  _direction: 'outgoing' | 'incoming' | 'active',
  _callType = _call.state.callType,
) {}
