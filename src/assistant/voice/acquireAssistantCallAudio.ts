import { codedError } from '@/lib/codedError'
import type { Lifetime } from '@/lib/createLifetime'
import { isNativeShell } from '@/lib/nativeShell'
import { audioSession, readAudioSessionResult } from '@/phone/audioSession'

/** The phone keeps calls and talks with the assistant apart. */
const OWNER_CONTRACT = 1

const unavailable = () => codedError('ASSISTANT_NATIVE_AUDIO_UNAVAILABLE')

/** Switches the phone's sound to the talk, until that is over. A browser does so by itself. */
export async function acquireAssistantCallAudio(talk: Lifetime, owner: string) {
  if (!isNativeShell()) return
  const outputs = await audioSession.getAvailableOutputs()
  talk.signal.throwIfAborted()
  if (outputs.audioSessionOwnerContractVersion !== OWNER_CONTRACT) throw unavailable()

  const reply = await audioSession.activateAssistantCallMode(owner)
  const { audioSessionOwnerContractVersion, sessionOwner, sessionGeneration = 0, stale } = reply
  const isOurs = audioSessionOwnerContractVersion === OWNER_CONTRACT && sessionOwner === owner
  if (isOurs) talk.whenOver(() => void audioSession.releaseCallModeGeneration(sessionGeneration))
  if (!isOurs || !sessionGeneration || stale || !readAudioSessionResult(reply).active) throw unavailable()
}
