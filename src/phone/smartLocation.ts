import { hasNativePlugin, isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { withDeadline } from '@/lib/withDeadline'

/** What the phone says of a call, or that it didn't confirm it. */
export interface NativeReply {
  success: boolean
  code?: string
  message?: string
  authTokenCleared?: boolean
  trackingStopped?: boolean
  backgroundEnabled?: boolean
  backgroundConsentDenied?: boolean
  backgroundPermissionDenied?: boolean
}

export interface TrackingOptions {
  /** Milliseconds from one position to the next. */
  interval?: number
  /** Metres from one position to the next. */
  distance?: number
  /** Goes on while the application isn't in front. */
  background?: boolean
  userInitiated?: boolean
  publicLocationSharing?: boolean
  coverageContribution?: boolean
}

export interface LocationDeliveryIdentity {
  sessionId: string
  installationId: string
}

export interface LocationDeliveryCredentials extends LocationDeliveryIdentity {
  accessToken?: string
  sessionVersion?: number
}

/** What the phone tells while somebody listens. None of it is checked yet. */
export interface SmartLocationEvents {
  location: (sample: unknown) => void
  /** The phone holds its position still, because it can't tell a move from a forgery. */
  spoofRadioMotionState: (state: unknown) => void
  compass: (reading: unknown) => void
}

interface SmartLocationPlugin {
  /** Rejects with a code of its own when there is no position. */
  getLocation(options: { timeout: number }): Promise<unknown>
  addListener<Name extends keyof SmartLocationEvents>(
    name: Name,
    hear: SmartLocationEvents[Name],
  ): Promise<{ remove(): Promise<void> }>
  updateAuthToken(update: { token: string }): Promise<NativeReply>
  startSmartTracking(options: Required<TrackingOptions> & { token: string }): Promise<NativeReply>
  stopSmartTracking(): Promise<NativeReply>
  configureScopedLocationDelivery(
    delivery: LocationDeliveryCredentials & { state: 'pending' | 'active' },
  ): Promise<NativeReply>
  suspendScopedLocationDelivery(target: Partial<LocationDeliveryIdentity>): Promise<NativeReply>
  getBackgroundLocationPermissionStatus(): Promise<BackgroundLocationPermission>
  requestBackgroundLocationPermission(options: { userInitiated: boolean }): Promise<NativeReply>
  openBackgroundLocationSettings(): Promise<NativeReply>
  openLocationSourceSettings(): Promise<NativeReply>
  setMapCoverageContribution(options: { enabled: boolean }): Promise<NativeReply>
}

/** Whether the person lets the application know their position while it isn't in front. */
export interface BackgroundLocationPermission {
  supported: boolean
  platform: string
  apiLevel: number
  foregroundGranted: boolean
  backgroundRequired: boolean
  backgroundGranted: boolean
  state: 'granted' | 'foreground-only' | 'denied' | 'unsupported'
  /** Whether the phone looks for its position at all. */
  locationServicesEnabled?: boolean
}

const unsupported = (platform: string): BackgroundLocationPermission => ({
  supported: false,
  platform,
  apiLevel: 0,
  foregroundGranted: false,
  backgroundRequired: false,
  backgroundGranted: false,
  state: 'unsupported',
})

const NAME = 'SmartLocation'
const plugin = nativePlugin<SmartLocationPlugin>(NAME)

/** Where the phone is, by its own account. Unlike all below, these reject with what the phone says. */
export const phoneGeolocation = {
  getLocation: (timeout: number) => withDeadline(timeout, () => plugin.getLocation({ timeout })),

  /** Resolves to the end of the listening. */
  async listen(events: SmartLocationEvents): Promise<() => Promise<unknown>> {
    const handles = await Promise.all([
      plugin.addListener('location', events.location),
      plugin.addListener('spoofRadioMotionState', events.spoofRadioMotionState),
      plugin.addListener('compass', events.compass),
    ])
    return () => Promise.all(handles.map(handle => handle.remove()))
  },
}

const failure = (code: string) => (): NativeReply => ({ success: false, code })
const told = ({ message }: Error): NativeReply => ({ success: false, message })

/**
 * The phone's own tracking, which sends positions also while the application sleeps. Nothing here rejects.
 * Whatever depends on the sign-in goes through the coordinator, which keeps the calls in order.
 */
export const smartLocation = {
  /** An empty text clears the token. */
  async updateAuthToken(token: string): Promise<NativeReply> {
    // An application that can't track has never been given one.
    if (!token && !hasNativePlugin(NAME)) {
      return { success: true, authTokenCleared: true, trackingStopped: true }
    }
    return phoneAnswer(() => plugin.updateAuthToken({ token })).catch(
      failure('NATIVE_AUTH_TOKEN_UPDATE_UNCONFIRMED'),
    )
  },

  startSmartTracking(
    token: string,
    {
      interval = 10_000,
      distance = 5,
      background = false,
      userInitiated = false,
      publicLocationSharing = background,
      coverageContribution = publicLocationSharing,
    }: TrackingOptions = {},
  ): Promise<NativeReply> {
    const options = {
      interval,
      distance,
      background,
      userInitiated,
      publicLocationSharing,
      coverageContribution,
    }
    // Without a limit: the phone may be asking the person for permission.
    return plugin.startSmartTracking({ token, ...options }).catch(told)
  },

  stopSmartTracking: () => phoneAnswer(() => plugin.stopSmartTracking()).catch(told),

  configureScopedLocationDeliveryPending: ({ sessionId, installationId }: LocationDeliveryIdentity) =>
    phoneAnswer(() =>
      plugin.configureScopedLocationDelivery({ state: 'pending', sessionId, installationId }),
    ).catch(failure('LOCATION_DELIVERY_NATIVE_PREPARE_UNCONFIRMED')),

  configureScopedLocationDeliveryActive: ({
    sessionId,
    installationId,
    accessToken,
    sessionVersion,
  }: LocationDeliveryCredentials) =>
    phoneAnswer(() =>
      plugin.configureScopedLocationDelivery({
        state: 'active',
        sessionId,
        installationId,
        accessToken,
        sessionVersion,
      }),
    ).catch(failure('LOCATION_DELIVERY_NATIVE_ACTIVATION_UNCONFIRMED')),

  /** Without a target every delivery is suspended. */
  suspendScopedLocationDelivery: (target: LocationDeliveryIdentity | null) =>
    phoneAnswer(() => plugin.suspendScopedLocationDelivery({ ...target })).catch(
      failure('LOCATION_DELIVERY_NATIVE_SUSPEND_UNCONFIRMED'),
    ),

  getBackgroundLocationPermissionStatus: async (): Promise<BackgroundLocationPermission> =>
    isNativeShell()
      ? phoneAnswer(() => plugin.getBackgroundLocationPermissionStatus()).catch(() => unsupported('unknown'))
      : unsupported('web'),

  /** Without a limit: the phone asks the person. */
  requestBackgroundLocationPermission: ({ userInitiated = false } = {}) =>
    plugin
      .requestBackgroundLocationPermission({ userInitiated })
      .catch(failure('BACKGROUND_LOCATION_PERMISSION_REQUEST_FAILED')),

  openBackgroundLocationSettings: () =>
    phoneAnswer(() => plugin.openBackgroundLocationSettings()).catch(
      failure('BACKGROUND_LOCATION_SETTINGS_OPEN_FAILED'),
    ),

  openLocationSourceSettings: () =>
    phoneAnswer(() => plugin.openLocationSourceSettings()).catch(
      failure('LOCATION_SOURCE_SETTINGS_OPEN_FAILED'),
    ),

  setMapCoverageContribution: (enabled: boolean) =>
    phoneAnswer(() => plugin.setMapCoverageContribution({ enabled: enabled === true })).catch(
      failure('MAP_COVERAGE_CONTRIBUTION_UNAVAILABLE'),
    ),
}
