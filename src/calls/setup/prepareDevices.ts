import type { Call } from '../call'
import { captureLocalMedia } from '../camera/captureLocalMedia'
import { startActiveCallForeground } from '../phone/onPhone'
import { openCallAudio, settleInitialAudioRoute } from '../sounds/callAudio'

/** All that has to work on this side before the service hears of the call, or of its answer. */
export async function prepareDevices(call: Call) {
  await call.during(startActiveCallForeground(call, call.direction))
  await call.during(openCallAudio(call))
  await captureLocalMedia(call)
  await call.during(settleInitialAudioRoute(call))
}
