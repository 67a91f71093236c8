/**
 * What signing in and out asks of the features above. A feature that has the real thing puts its loader here
 * when the application starts. Until then these answer for a device on which nothing of the kind is running.
 */
export interface FeatureHooks {
  backgroundLocation: () => Promise<LocationRuntime>
  /** The older background location, which only has to be stopped. */
  backgroundLocationPlugin: () => Promise<{ stop(): Promise<unknown> }>
  nativePlugins: () => Promise<NativePluginCoordinator>
  pushClient: () => Promise<PushClient>
  /** What else must end with an account's stay on the device, such as a running navigation. */
  accountEndings: (() => Promise<void>)[]
}

/** The token that the call is meant for: tracking under any other is left alone. */
interface ForToken {
  expectedAuthToken?: string | null
}

export interface LocationStopResult {
  success: boolean
  superseded?: boolean
  stopped?: boolean
  activeRequestCleared?: boolean
  activeRequestCleanupSuperseded?: boolean
  locationDeliveryLocalConfirmed?: boolean
  locationDeliveryRetireConfirmed?: boolean
  locationDelivery?: { enabled: boolean }
  code?: string
}

/** No position is sent for the account any more, and the service was told, or a newer sign-in took over. */
export const isLocationStopConfirmed = (stop: LocationStopResult): boolean =>
  stop.superseded === true ||
  (stop.success &&
    stop.stopped === true &&
    (stop.activeRequestCleared === true || stop.activeRequestCleanupSuperseded === true) &&
    (!stop.locationDelivery?.enabled || stop.locationDeliveryLocalConfirmed === true))

export interface LocationDeliveryResult {
  success: boolean
  superseded?: boolean
  code?: string
}

export interface LocationStartResult {
  /** Positions are being sent for the account. */
  success?: boolean
  /** The start belonged to a sign-in that is over. */
  superseded?: boolean
  /** The phone tracks, but the service doesn't get the positions yet. */
  localOnly?: boolean
  mode?: string
  backgroundConsentDenied?: boolean
  backgroundPermissionDenied?: boolean
  backgroundEnabled?: boolean
  code?: string
  message?: string
}

export interface LocationRuntime {
  /** `userInitiated` only when the person has just asked for it: then the phone may ask them back. */
  start(options?: { userInitiated?: boolean }): Promise<LocationStartResult>
  /** Without a token whatever runs is stopped. */
  stop(options?: ForToken): Promise<LocationStopResult>
  /** For whoever is neither ready to help any more nor on the way to somebody. */
  stopUnlessWanted(): Promise<void>
  /** Makes sure that the service gets the positions of the running tracking. */
  confirmLocationDeliveryDemand(options?: ForToken): Promise<LocationDeliveryResult>
  getState(): { isActive: boolean }
  awaitPrivacyCleanup(options: ForToken): Promise<LocationStopResult>
  /** Running tracking goes on under the renewed token. */
  rotateAuthToken(options: ForToken & { replacementAuthToken: string }): Promise<{ success: boolean }>
}

export interface AuthTokenUpdateResult {
  success: boolean
  superseded?: boolean
  /** In a browser there is nothing to tell. */
  skipped?: boolean
  platform?: 'web'
  memoryAuthTokenCleared?: boolean
  authTokenCleared?: boolean
  trackingStopped?: boolean
  code?: string
}

/** The phone holds no token of the account any more and sends no positions for it, or a newer sign-in took over. */
export const isLocalCleanupConfirmed = (update: AuthTokenUpdateResult) =>
  update.superseded === true ||
  [update.success, update.memoryAuthTokenCleared, update.authTokenCleared, update.trackingStopped].every(
    confirmed => confirmed === true,
  )

/** Holds the token with which the phone itself sends positions. An empty text clears it. */
interface NativePluginCoordinator {
  updateAuthToken(token: string): Promise<AuthTokenUpdateResult>
  clearAuthTokenIfCurrent(token: string | null): Promise<AuthTokenUpdateResult>
}

export interface PushRevocationOptions {
  /** Of the sign-in that ends; without it that of now. */
  authToken?: string | null
  /** Nothing registers for that sign-in any more. */
  alreadySuspended?: boolean
  /** The phone has ended its push messages already. */
  localFenceStarted?: boolean
  /** The caller is on the queue of registrations and revocations; to wait for it again would be for ever. */
  networkAlreadyQueued?: boolean
  pushCredential?: string | null
  credentialInstallationId?: string | null
  lifecycleGeneration?: number | null
}

export interface LocalNotificationOptions {
  body?: string
  /** Where a click leads inside the application. */
  url?: string
  data?: { url?: string; [more: string]: unknown }
  tag?: string
  type?: string
  requireInteraction?: boolean
}

export interface PushClient {
  /** Shows a notification of the system, when the person allows them. */
  showNotification(title: string, options: LocalNotificationOptions): void
  /** Has this device receive push messages for the sign-in, when the person allows it. */
  initializePushNotifications(): Promise<boolean>
  revokeCurrentPushRegistration(options: PushRevocationOptions): Promise<boolean>

  clearAnalyticsIdentity(): void
  setAnalyticsUserId(id: string): void
  setAnalyticsUserProperties(properties: Record<string, unknown>): void
  trackLogin(method: string): void
  trackRegistration(source: string, referralCode: string | null): void
}

const stoppedLocation: LocationStopResult = {
  success: true,
  stopped: true,
  activeRequestCleared: true,
  locationDeliveryLocalConfirmed: true,
  locationDeliveryRetireConfirmed: true,
  locationDelivery: { enabled: false },
}

const clearedToken: AuthTokenUpdateResult = {
  success: true,
  memoryAuthTokenCleared: true,
  authTokenCleared: true,
  trackingStopped: true,
}

/** Before the first start there is nothing to end, and no reason to load what could. */
export const createIdleLocationRuntime = (start: LocationRuntime['start']): LocationRuntime => ({
  start,
  stopUnlessWanted: async () => {},
  stop: async () => stoppedLocation,
  awaitPrivacyCleanup: async () => stoppedLocation,
  rotateAuthToken: async () => ({ success: true }),
  confirmLocationDeliveryDemand: async () => ({ success: false, code: 'LOCATION_SESSION_NOT_ACTIVE' }),
  getState: () => ({ isActive: false }),
})

export const featureHooks: FeatureHooks = {
  backgroundLocation: async () => createIdleLocationRuntime(async () => ({ success: false })),
  backgroundLocationPlugin: async () => ({ stop: async () => undefined }),
  nativePlugins: async () => ({
    updateAuthToken: async () => clearedToken,
    clearAuthTokenIfCurrent: async () => clearedToken,
  }),
  pushClient: async () => ({
    showNotification() {},
    initializePushNotifications: async () => false,
    revokeCurrentPushRegistration: async () => true,
    clearAnalyticsIdentity() {},
    setAnalyticsUserId() {},
    setAnalyticsUserProperties() {},
    trackLogin() {},
    trackRegistration() {},
  }),
  accountEndings: [],
}
