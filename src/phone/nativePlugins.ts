import { hasCode } from '@/lib/codedError'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { featureHooks, type AuthTokenUpdateResult } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { secureStorage } from '@/server/secureStorage'
import type { PhoneCall } from './callScreen'
import { deviceInfo } from './deviceInfo'
import { haptics } from './haptics'
import { remoteConfig } from './remoteConfig'
import {
  smartLocation,
  type LocationDeliveryCredentials,
  type LocationDeliveryIdentity,
  type NativeReply,
  type TrackingOptions,
} from './smartLocation'

interface OrderedReply extends NativeReply {
  superseded?: boolean
  /** A delivery that came too late has been suspended again. */
  suspended?: boolean
}

const TOO_LATE = { success: false, superseded: true }
const NOTHING_LEFT_TO_DO = { success: true, superseded: true }
const TOKEN_REQUIRED = { success: false, code: 'AUTH_TOKEN_REQUIRED' }

/** Browsers load this module too, and need none of that. */
const loadCallKit = async () => (await import('./callKit')).callKit

const normalize = (token: string | null) => token?.trim() || null

/**
 * Keeps all calls to the phone about the sign-in token and location tracking in order. The phone sends positions by
 * itself, for the account whose token it holds, and that account may be signed out at any moment: what a newer call has
 * overtaken is never begun, or it is undone before the next one.
 */
export function createNativePluginCoordinator() {
  const inTurn = createSerialQueue()
  let initialized = false
  let authToken: string | null = null
  /** The phone was told to forget its token and has not confirmed it. */
  let mayHoldOldToken = false
  let tokenUpdates = 0
  let trackingCalls = 0
  /** Stops and sign-outs. */
  let trackingEnds = 0

  async function updateAuthToken(token: string | null): Promise<AuthTokenUpdateResult> {
    const wanted = normalize(token)
    // Each start hands the same token over once more, and that overtakes nothing.
    if (!wanted || wanted !== authToken) tokenUpdates++
    authToken = wanted
    const update = tokenUpdates
    if (!wanted) trackingEnds++
    const memoryAuthTokenCleared = !wanted
    if (!isNativeShell()) return { success: true, skipped: true, platform: 'web', memoryAuthTokenCleared }
    return inTurn(async () => {
      if (update !== tokenUpdates) return NOTHING_LEFT_TO_DO
      const reply = await smartLocation.updateAuthToken(wanted ?? '')
      mayHoldOldToken = !wanted && !reply.success
      if (update === tokenUpdates) return { ...reply, memoryAuthTokenCleared }
      const { success, trackingStopped } = await smartLocation.updateAuthToken('')
      return { success, superseded: true, memoryAuthTokenCleared: !authToken, trackingStopped }
    })
  }

  /** Tells from now on whether the phone is still to work under this token. */
  function ownership(token: string) {
    const update = tokenUpdates
    return () => update === tokenUpdates && token === authToken
  }

  const whileCurrent = (
    isCurrent: () => boolean,
    call: () => Promise<NativeReply>,
    undo: () => Promise<Partial<OrderedReply>>,
  ): Promise<OrderedReply> =>
    inTurn(async () => {
      if (!isCurrent()) return TOO_LATE
      const reply = await call()
      return isCurrent() ? reply : { ...reply, ...TOO_LATE, ...(await undo()) }
    })

  /**
   * The phone may be asking the person for permission, and has all the time for that. But no stop and no sign-out
   * waits for it: what the phone then begins after all is ended again.
   */
  async function answerUnlessEnded(start: Promise<NativeReply>): Promise<NativeReply> {
    const ends = trackingEnds
    const answer = () =>
      phoneAnswer(() => start).catch(error => {
        if (hasCode(error, 'DEADLINE_EXCEEDED')) return null
        throw error
      })
    let reply = await answer()
    while (reply === null && ends === trackingEnds) reply = await answer()
    if (reply !== null) return reply
    void start.then(() =>
      inTurn(async () => {
        await smartLocation.stopSmartTracking()
        await smartLocation.updateAuthToken(authToken ?? '')
      }),
    )
    return TOO_LATE
  }

  return {
    /** Prepares what the phone offers beside its positions. Only inside the native shell. */
    async init() {
      if (initialized) return
      try {
        await remoteConfig.init()
        await (await loadCallKit()).init()
        initialized = true
      } catch (error) {
        logger.error('Failed to initialize plugins:', error)
      }
    },

    /** The token with which the phone sends positions; an empty text clears it. */
    updateAuthToken,

    async clearAuthTokenIfCurrent(token: string | null): Promise<AuthTokenUpdateResult> {
      const isHeld = normalize(token) === authToken || (!authToken && mayHoldOldToken)
      return isHeld ? updateAuthToken('') : NOTHING_LEFT_TO_DO
    },

    async startSmartLocationForCurrentAuth(token: string, options?: TrackingOptions): Promise<OrderedReply> {
      const owner = normalize(token)
      if (!owner) return TOKEN_REQUIRED
      const isOwner = ownership(owner)
      const start = ++trackingCalls
      return whileCurrent(
        () => isOwner() && start === trackingCalls,
        () => answerUnlessEnded(smartLocation.startSmartTracking(owner, options)),
        async () => ({ trackingStopped: (await smartLocation.stopSmartTracking()).success }),
      )
    },

    /** Overtakes every start that was asked for before it. */
    async stopSmartLocationForCurrentAuth(token: string | null): Promise<OrderedReply> {
      const owner = normalize(token)
      if (owner !== authToken) return NOTHING_LEFT_TO_DO
      const stop = ++trackingCalls
      trackingEnds++
      return inTurn(() =>
        owner === authToken && stop === trackingCalls
          ? smartLocation.stopSmartTracking()
          : NOTHING_LEFT_TO_DO,
      )
    },

    /** The right to deliver positions for one session is first announced, then active. */
    async configureScopedLocationDeliveryForCurrentAuth(
      token: string,
      delivery: LocationDeliveryCredentials,
      { active = false } = {},
    ): Promise<OrderedReply> {
      const owner = normalize(token)
      if (!owner) return TOKEN_REQUIRED
      const { sessionId, installationId } = delivery
      return whileCurrent(
        ownership(owner),
        () =>
          active
            ? smartLocation.configureScopedLocationDeliveryActive(delivery)
            : smartLocation.configureScopedLocationDeliveryPending(delivery),
        async () => {
          const suspension = await smartLocation.suspendScopedLocationDelivery({ sessionId, installationId })
          return { suspended: suspension.success }
        },
      )
    },

    /** Without a target every delivery is suspended. */
    suspendScopedLocationDelivery: (target: LocationDeliveryIdentity | null = null) =>
      inTurn(() => smartLocation.suspendScopedLocationDelivery(target)),

    async startBackgroundLocation(options: { userInitiated?: boolean } = {}) {
      return (await featureHooks.backgroundLocation()).start(options)
    },
    async stopBackgroundLocation() {
      return (await featureHooks.backgroundLocation()).stop()
    },
    async confirmLocationDeliveryDemand() {
      return (await featureHooks.backgroundLocation()).confirmLocationDeliveryDemand()
    },

    async showIncomingCall(call: PhoneCall) {
      const { voiceCalls, videoCalls } = remoteConfig.getSection('features')
      if (!voiceCalls && !videoCalls) return { success: false, message: 'Calls disabled' }
      return (await loadCallKit()).reportIncomingCall(call)
    },

    async getStatus() {
      const location = await featureHooks.backgroundLocation()
      return {
        initialized,
        backgroundLocation: location.getState(),
        battery: await deviceInfo.getBatteryInfo(),
        network: await deviceInfo.getNetworkInfo(),
        config: { lastUpdate: remoteConfig.config ? 'loaded' : 'not loaded' },
      }
    },
  }
}

export const plugins = createNativePluginCoordinator()
/** The rest of what the phone offers, for whoever loads this module on demand. */
export { deviceInfo, haptics, remoteConfig, secureStorage }
