import { createListeners } from '@/lib/createListeners'
import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { logger } from '@/server/logger'

/** What the phone answers when its sound is switched to a talk, or to another output. */
export interface AudioSessionReply {
  success: boolean
  /** 2; phones with an older application send none, and `outputRouted` in place of the three after it. */
  audioSessionContractVersion?: number
  modeConfigured?: boolean
  routeConfirmed?: boolean
  /** The sound will go there in a moment. */
  routePending?: boolean
  outputRouted?: boolean
  output?: string | null
  /** The system has sent the sound elsewhere on the way. */
  routeChanged?: boolean
  /** Names the session from now on. */
  sessionGeneration?: number
  audioSessionOwnerContractVersion?: number
  sessionOwner?: string
  /** Something newer was wanted meanwhile: the session is not in force. */
  stale?: boolean
  error?: string
  message?: string
}

/** Where the sound can go, and where it goes. */
export interface AudioOutputs {
  outputs: string[]
  output: string | null
  routeConfirmed: boolean
  sessionGeneration: number
  audioSessionOwnerContractVersion?: number
}

interface AudioSessionPlugin {
  activateCallMode(options: {
    clientAudioSessionContractVersion: 2
    sessionOwner: string
    callType?: 'audio' | 'video'
  }): Promise<AudioSessionReply>
  deactivateCallMode(options: { sessionGeneration: number }): Promise<AudioSessionReply>
  getAvailableOutputs(): Promise<AudioOutputs>
  setOutput(options: { output: string; sessionGeneration?: number }): Promise<AudioSessionReply>
  isCallModeActive(): Promise<{ active: boolean }>
  addListener(name: 'outputsChanged', hear: (outputs: AudioOutputs) => void): Promise<unknown>
}

const NAME = 'AudioSession'
const ASSISTANT = /^assistant-voice:[\w-]{8,64}$/
const REFUSED = { success: false }
const SWITCHED = {
  success: true,
  audioSessionContractVersion: 2,
  modeConfigured: true,
  routeConfirmed: true,
  routePending: false,
}

/** A browser sends the sound by itself to its one output. */
function createPageSession(): AudioSessionPlugin {
  let sessions = 0
  let active = 0
  return {
    activateCallMode: async () => ({
      ...SWITCHED,
      output: 'speaker',
      playbackFocusOwner: 'browser',
      sessionGeneration: (active = ++sessions),
    }),
    async deactivateCallMode({ sessionGeneration }) {
      const success = sessionGeneration === active
      if (success) active = 0
      return { success }
    },
    getAvailableOutputs: async () => ({
      outputs: ['speaker'],
      output: 'speaker',
      routeConfirmed: true,
      sessionGeneration: sessions,
    }),
    setOutput: async ({ output }) => ({ ...SWITCHED, output, sessionGeneration: sessions }),
    isCallModeActive: async () => ({ active: false }),
    addListener: async () => {},
  }
}

/** Whether the phone's sound is switched to a talk, by its answer; the output may still be following. */
export function readAudioSessionResult(reply: AudioSessionReply) {
  const { success, modeConfigured, routeConfirmed, routePending, outputRouted } = reply
  const isV2 = Number(reply.audioSessionContractVersion) === 2
  const isFollowing = success === false && routeConfirmed === false && routePending === true
  const isSwitched = modeConfigured === true && ((success === true && routeConfirmed === true) || isFollowing)
  const legacyNativeSession = !isV2 && success === true && outputRouted === true
  return {
    active: isV2 ? isSwitched : legacyNativeSession,
    isV2,
    legacyNativeSession,
    sessionGeneration: isV2 ? Number(reply.sessionGeneration) || 0 : 0,
  }
}

const NO_SESSION = readAudioSessionResult(REFUSED)

/**
 * The phone's sound during a talk: loud enough at the ear, and through the output that the person has chosen. Answers
 * take their time, and the newest wish counts. Nothing here rejects.
 */
export function createAudioSession() {
  const isNative = hasNativePlugin(NAME)
  const plugin = isNative ? nativePlugin<AudioSessionPlugin>(NAME) : createPageSession()
  const listeners = createListeners<AudioOutputs>(error => failed('Output listener failed', error))
  /** Also one that is of no use: the phone may have switched half-way, and must be able to go back. */
  let session = NO_SESSION
  let wishes = 0
  let isWanted = false
  let hearing: Promise<unknown> | undefined

  function failed(what: string, error: unknown) {
    logger.error(`❌ AudioSession: ${what}`, error)
    return { ...REFUSED, error: (error as Error).message }
  }

  const release = (sessionGeneration: number) => plugin.deactivateCallMode({ sessionGeneration })

  function tell(outputs: AudioOutputs) {
    if (session.active && outputs.sessionGeneration === session.sessionGeneration) listeners.tell(outputs)
  }

  return {
    /** In a browser there is nothing to choose, nor in an application that is older than this. */
    isNative,
    get activeSessionGeneration() {
      return session.sessionGeneration
    },

    async activateCallMode(callType = 'audio'): Promise<AudioSessionReply> {
      const wish = ++wishes
      isWanted = true
      try {
        const reply = await plugin.activateCallMode({
          clientAudioSessionContractVersion: 2,
          sessionOwner: 'call',
          callType: callType === 'video' ? 'video' : 'audio',
        })
        const result = readAudioSessionResult(reply)
        if (wish === wishes) {
          session = result
          return reply
        }
        // Nobody else will ever name it, and the phone would stay switched to a talk. An old phone has only one session.
        const isLeft = result.isV2 ? result.sessionGeneration > 0 : result.active && !isWanted
        if (isLeft) await release(result.sessionGeneration)
        return { ...reply, stale: true }
      } catch (error) {
        return failed('Failed to activate call mode', error)
      }
    },

    async deactivateCallMode(): Promise<AudioSessionReply> {
      const wish = ++wishes
      isWanted = false
      try {
        const reply = await release(session.sessionGeneration)
        if (wish === wishes && reply.success === true) session = NO_SESSION
        return reply
      } catch (error) {
        return failed('Failed to deactivate call mode', error)
      }
    },

    /** A session of the assistant's own. What is known here of a call stays as it is. */
    async activateAssistantCallMode(owner: string): Promise<AudioSessionReply> {
      if (!isNative || !ASSISTANT.test(owner)) return REFUSED
      const options = { clientAudioSessionContractVersion: 2, sessionOwner: owner } as const
      return plugin.activateCallMode(options).catch(() => REFUSED)
    },

    async releaseCallModeGeneration(sessionGeneration: number): Promise<AudioSessionReply> {
      if (!Number.isSafeInteger(sessionGeneration) || sessionGeneration <= 0) return REFUSED
      const wish = wishes
      try {
        const reply = await release(sessionGeneration)
        const isOurs = sessionGeneration === session.sessionGeneration
        if (reply.success === true && wish === wishes && isOurs) session = NO_SESSION
        return reply
      } catch {
        return REFUSED
      }
    },

    async getAvailableOutputs(): Promise<AudioOutputs> {
      try {
        return await plugin.getAvailableOutputs()
      } catch (error) {
        failed('Failed to get outputs', error)
        const { sessionGeneration } = session
        return { outputs: ['speaker'], output: null, routeConfirmed: false, sessionGeneration }
      }
    },

    async setOutput(output = 'speaker'): Promise<AudioSessionReply> {
      const { active, legacyNativeSession: isOld, sessionGeneration } = session
      const unrouted = {
        ...REFUSED,
        audioSessionContractVersion: 2,
        modeConfigured: active,
        routeConfirmed: false,
        routePending: false,
        output,
      }
      if (isNative && !active) return { ...unrouted, error: 'Call audio session is inactive' }
      try {
        if (!isOld) return await plugin.setOutput({ output, sessionGeneration })
        const reply = await plugin.setOutput({ output })
        const outputRouted = reply.outputRouted === true || reply.success === true
        return { ...reply, output: reply.output ?? output, outputRouted }
      } catch (error) {
        return { ...unrouted, sessionGeneration, ...failed('Failed to set output', error) }
      }
    },

    /** Tells where the sound can go whenever that changes during a call. Returns the end of the listening. */
    onOutputsChanged(listener: (outputs: AudioOutputs) => void) {
      const stop = listeners.add(listener)
      hearing ??= plugin.addListener('outputsChanged', tell).catch(error => {
        hearing = undefined
        failed('Failed to listen for output changes', error)
      })
      return stop
    },

    isActive: (): Promise<{ active: boolean }> =>
      plugin.isCallModeActive().catch(() => ({ active: session.active })),
  }
}

export const audioSession = createAudioSession()
