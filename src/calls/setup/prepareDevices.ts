import type { Call } from '../call'
import { captureLocalMedia } from '../camera/captureLocalMedia'
import { onPhone } from '../phone/onPhone'

/** All that has to work on this side before the service hears of the call, or of its answer. */
export async function prepareDevices(call: Call) {
  await call.during(onPhone(screen => screen.protect(call, call.direction)))
  const outputs = call.state.canChooseOutput && (await call.during(import('../sounds/callAudio')))
  if (outputs) await call.during(outputs.openCallAudio(call))
  await captureLocalMedia(call)
  if (outputs) await call.during(outputs.settleInitialAudioRoute(call))
}
