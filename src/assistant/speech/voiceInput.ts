import { codedError } from '@/lib/codedError'
import type { Lifetime } from '@/lib/createLifetime'
import { endListenerWithScope } from '@/lib/listen'
import { devicePlatform, hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { randomKey } from '@/lib/randomKey'

interface ByRequest {
  requestId: string
}
interface Heard extends ByRequest {
  text?: string
}

interface VoiceInputPlugin {
  addListener(name: 'voicePartial', hear: (heard: Heard) => void): Promise<{ remove(): Promise<void> }>
  isAvailable(): Promise<{ requestOwnershipVersion?: number }>
  /** Answers with all that was said, once the person falls silent or `stop` is called. */
  listen(options: ByRequest & { language: string }): Promise<Heard>
  stop(request: ByRequest): Promise<unknown>
  cancel(request: ByRequest): Promise<unknown>
}

const NAME = 'VoiceInput'
const phone = nativePlugin<VoiceInputPlugin>(NAME)

/** Whether the phone can write down what somebody says. Browsers and older applications can't. */
export const hasVoiceInput = () => devicePlatform() === 'android' && hasNativePlugin(NAME)

/** Some phones never say what they have heard. Others take long on a bad line, so only another press ends it. */
const PATIENCE_MS = 8000

interface Options {
  language: string
  /** All that has been said so far, each time anew. */
  hearPartial: (text: string) => void
}

/** Writes down what somebody says until `dictation` is over. What then still comes from the phone isn't heard any more. */
export function listenForDictation(dictation: Lifetime, { language, hearPartial }: Options) {
  const request = { requestId: randomKey('voice-') }
  const isOurs = ({ requestId }: ByRequest) => requestId === request.requestId
  let isListening = false
  let isOverdue = false

  function followPartials() {
    const following = phone.addListener('voicePartial', heard => {
      if (isListening && isOurs(heard) && heard.text) hearPartial(heard.text)
    })
    endListenerWithScope(following)
    return phoneAnswer(() => following)
  }

  async function listen(): Promise<string> {
    await dictation.during(dictation.run(followPartials))
    const availability = phoneAnswer(() => phone.isAvailable()).catch(() => null)
    if ((await dictation.during(availability))?.requestOwnershipVersion !== 1) {
      throw codedError('VOICE_UNAVAILABLE')
    }
    isListening = true
    dictation.whenOver(() => {
      if (isListening) phone.cancel(request).catch(() => {})
      isListening = false
    })
    try {
      const heard = await dictation.during(phone.listen({ ...request, language }))
      if (!isOurs(heard)) throw codedError('VOICE_CANCELLED')
      return heard.text ?? ''
    } finally {
      isListening = false
    }
  }

  return {
    text: listen(),
    /** Lets the text come at once. False when none can be expected: the phone hasn't begun to listen, or is overdue. */
    finish() {
      if (!isListening || isOverdue) return false
      phone.stop(request).catch(() => {})
      setTimeout(() => (isOverdue = true), PATIENCE_MS)
      return true
    },
  }
}
