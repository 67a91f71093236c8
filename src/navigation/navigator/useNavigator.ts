import { computed, onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { asRecord } from '@/lib/unknown'
import { useLatest } from '@/lib/useLatest'
import type { LocationFix } from '@/location/locationFix'
import {
  isDisplayableLocation,
  isPreciseLocation,
  isRadioApproximateDisplayable,
} from '@/location/locationUsagePolicy'
import { logger } from '@/server/logger'
import { protectDraft } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { navigationService } from '../engine/navigationService'
import { addRouteHistoryEntry } from '../places/routeHistoryStore'
import type { NavigationRoute } from '../route'
import { findAwaitedPlace, keepAwaitedPlace } from '../session/awaitedPlaces'
import { useNavigatorStore } from '../session/navigatorStore'
import type { NavigationSessionSnapshot } from '../session/navigationSessionSnapshot'
import { isSameDrive, type DriveDestination, type RestorableRoute, type RouteReason } from './drive'
import t from './navigatorTexts'
import { routingErrorText } from './routingErrorText'
import { findStartPosition } from './startPosition'
import { announceDriveEnd } from './announceDriveEnd'
import { useArrivalNotice } from './useArrivalNotice'
import { useSavedDriveOwner } from './useSavedDriveOwner'
import { useRequestEndWatch, type LinkedRequest } from './useRequestEndWatch'
import { useRestoredDrive } from './useRestoredDrive'
import { useRoutePreview } from './useRoutePreview'
import { useSavedDrive } from './useSavedDrive'

/** Nobody at the wheel closes a notice by hand, however long it is. */
const READ_MS = 10_000

interface StartOptions {
  requestId?: string | null
  /** Of the ways that were compared, the one to take. */
  routeIndex?: number
  /** What the device has kept of a drive that goes on. */
  resumed?: { session: NavigationSessionSnapshot; candidate: RestorableRoute }
}

interface Host {
  /** Where the person is, as it was last measured. */
  fix: Ref<LocationFix | null>
  /** The person is choosing where to go, or looks at something else. */
  isPlanning: Readonly<Ref<boolean>>
  /** The requests that the screen knows of. */
  requests: () => readonly LinkedRequest[]
  /** The person is on the way there as its helper. The host tells them when that is over. */
  isServed: (requestId: string) => boolean
  /** The request of a drive is over, and so is the drive. */
  onRequestOver: (id: string) => void
}

function readDestination(place: unknown) {
  const [lat, lon] = Array.isArray(place) ? place : []
  const given = asRecord(place)
  return parseLatLon(given.lat ?? lat, given.lon ?? given.lng ?? lon)
}

/**
 * One drive from the wish to the arrival: ways to compare, start, guidance, end. The map draws what stands here, and the
 * panel that guides (`NavigatorPanelV2`) tells here what becomes of the route.
 */
export function useNavigator({ fix, isPlanning, requests, isServed, onRequestOver }: Host) {
  const toast = useToast()
  const store = useNavigatorStore()
  const starting = useLatest()
  const { ownerId, isSignedOut, whenChecked } = useSavedDriveOwner()

  const drive = computed(() => store.drive)
  /** Where somebody wants to go while it is still found out from where. */
  const wanted = shallowRef<DriveDestination | null>(null)
  const way = shallowRef<{ route: NavigationRoute; reason: RouteReason } | null>(null)
  const candidate = shallowRef<RestorableRoute | null>(null)
  /** The drive had begun before, and may be gone on with later. */
  let isResumed = false
  /** Where the drive began, until the map hears of a position: perhaps newer than what it knows. */
  const origin = shallowRef<LocationFix | null>(null)
  watch(fix, () => (origin.value = null))

  const preview = useRoutePreview(fix)
  // Whoever compares ways, or waits for the start, hasn't set off yet.
  protectDraft(() => preview.routes.value.length > 0 || wanted.value !== null)
  const saved = useSavedDrive(fix, ownerId)
  const arrival = useArrivalNotice(stopNavigation)
  const requestWatch = useRequestEndWatch({
    ownerId,
    requests,
    linked: () => drive.value?.requestId ?? null,
    isServed,
    end(id, why) {
      const isGuided = [drive.value, wanted.value].some(one => one?.requestId === id)
      if (!isGuided && saved.read()?.requestId !== id) return
      if (isGuided && !isServed(id)) void announceDriveEnd(why)
      onRequestOver(id)
      endDrive()
    },
  })
  const restored = useRestoredDrive({
    fix,
    ownerId,
    saved,
    isBusy: () => isPlanning.value || Boolean(drive.value ?? wanted.value),
    isRequestOver: requestWatch.isOver,
    resume: (session, candidate) =>
      startNavigationTo(session.destination, t(session.requestId ? 'requestDestination' : 'destination'), {
        requestId: session.requestId,
        resumed: { session, candidate },
      }),
  })
  // Whoever has chosen nothing else goes on.
  watch(isPlanning, () => void restored.restore())

  /**
   * Whether somebody is on the way now. Says itself what is in the way, unless a newer start has taken over or nobody
   * has asked for this one.
   */
  async function startNavigationTo(place: unknown, name?: string, options: StartOptions = {}) {
    const destination = readDestination(place)
    if (!destination) return false
    const { requestId = null, resumed } = options
    const next = { destination, name: name || t('destination'), requestId }
    if (requestId && !resumed) keepAwaitedPlace(requestId, destination)
    if (isOnTheWay(next)) return true
    const refuse = () => {
      if (!resumed) toast.error(t('startFailed'))
      return false
    }
    // Any other drive goes on meanwhile.
    if (requestId && requestWatch.isOver(requestId)) return refuse()

    // Whoever has arrived goes on from there.
    if (arrival.isOpen.value) stopNavigation()
    const run = await want(next)
    if (run.current && requestId && (requestWatch.isOver(requestId) || !ownerId.value)) {
      wanted.value = null
      return refuse()
    }
    if (run.current && !drive.value && !isKept(next)) saved.clear()
    const position = await findStartPosition(fix, run)
    if (wanted.value === next) wanted.value = null
    if (!run.current || (requestId && requestWatch.isOver(requestId))) return false
    if (!position || !isDisplayableLocation(position)) {
      if (!resumed) toast.error(t(position ? 'trustedLocationRequired' : 'startFailed'))
      return false
    }
    if (!isPreciseLocation(position)) {
      const message = t(isRadioApproximateDisplayable(position) ? 'radioOrigin' : 'approximateOrigin')
      toast.addToast({ type: 'warning', message, duration: READ_MS })
    }
    // Whoever has compared the ways wants the one they took.
    const hasCompared = options.routeIndex !== undefined
    setOff(next, position, hasCompared ? options : { resumed: findKept(next), ...options })
    return true
  }

  /** From now on only this wish counts. Whoever wants to get to a request has to be known first. */
  async function want(next: DriveDestination) {
    const run = starting.start()
    restored.end()
    wanted.value = next
    if (next.requestId) await whenChecked()
    return run
  }

  const isKept = (next: DriveDestination) => isSameDrive(saved.read(), next)
  /** A drive that was cut off goes on also when somebody asks for it before the device does. */
  function findKept(next: DriveDestination): StartOptions['resumed'] {
    const session = isKept(next) ? saved.read() : null
    const route = session && saved.readRoute(session)
    return route ? { session, candidate: { route, currentStepIndex: 0, fallbackOnly: true } } : undefined
  }

  /** Whoever asks for it again has thought better of any other that was about to begin. */
  function isOnTheWay(next: DriveDestination) {
    const isSame = isSameDrive(drive.value, next)
    if (isSame) giveUp()
    return isSame
  }

  function setOff(next: DriveDestination, position: LocationFix, { routeIndex, resumed }: StartOptions) {
    const compared = routeIndex === undefined ? undefined : preview.selected.value
    preview.end()
    origin.value = position
    saved.begin(next, resumed?.session)
    candidate.value = resumed?.candidate ?? null
    isResumed = Boolean(resumed)
    if (compared) {
      // The way that was on the screen leads there also when the line is cut at the first metre.
      candidate.value = { route: compared, currentStepIndex: 0, fallbackOnly: true }
      saved.takeRoute(compared)
    }
    if (candidate.value) preview.avoidFerries.value = candidate.value.route.avoidFerries === true
    navigationService.setPreferredRouteIndex(routeIndex ?? 0, routeIndex !== undefined, compared)
    way.value = null
    store.startNavigation(next.destination, next.name, next.requestId)
    if (resumed) return
    const { lat, lon } = position
    addRouteHistoryEntry({ lat, lon, name: t('ownPlace') }, { ...next.destination, name: next.name })
  }

  function stopNavigation({ clearPersistence = true } = {}) {
    giveUp()
    restored.end()
    arrival.end()
    if (clearPersistence) saved.clear()
    else saved.forget()
    way.value = candidate.value = null
    store.stopNavigation()
  }
  onScopeDispose(() => stopNavigation({ clearPersistence: false }))
  /** For somebody who has not set off yet. */
  function giveUp() {
    starting.end()
    preview.end()
    wanted.value = null
  }
  /** Also one that only the device remembers. */
  const endDrive = () => stopNavigation()

  function takeRoute(route: NavigationRoute, { reason = 'initial' as RouteReason } = {}) {
    if (!drive.value) return
    // One from before is on the device already.
    if (reason !== 'cold_restore') saved.takeRoute(route)
    candidate.value = null
    way.value = { route, reason }
  }
  function failRoute(error: unknown) {
    logger.warn('[Navigator] No route', error)
    stopNavigation({ clearPersistence: !isResumed })
    if (isResumed) toast.error(t('offlineNeedsConnection'))
    else toast.error(...routingErrorText(error))
  }
  function arrive() {
    if (!drive.value) return
    saved.clear()
    arrival.announce(drive.value.name)
  }

  /** The drives of one account are nothing to the next. */
  let lastOwner: string | null = null
  watch(
    [ownerId, isSignedOut],
    ([owner, signedOut]) => {
      if (signedOut || (owner && lastOwner && owner !== lastOwner)) endDrive()
      if (signedOut) lastOwner = null
      if (!owner) return
      lastOwner = owner
      void restored.restore()
    },
    { immediate: true },
  )

  return {
    drive,
    origin,
    way,
    candidate,
    preview,
    arrival,
    isStarting: computed(() => Boolean(wanted.value)),
    startNavigationTo,
    stopNavigation,
    giveUp,
    /**
     * For the helper of a request: the service has to know them as that. Whoever has pressed a button for it hears when
     * it doesn't.
     */
    async startNavigationToClient(request: LinkedRequest, place: LatLon | null, { isAsked = false } = {}) {
      const refuse = (isHeard: boolean) => {
        if (isHeard) toast.error(t('routeUnavailable'))
        return false
      }
      const destination = findAwaitedPlace(request.id) ?? place
      if (!destination) return refuse(isAsked)
      const next = { destination, name: requestWatch.nameOf(request), requestId: request.id }
      if (isOnTheWay(next)) return true
      const run = await want(next)
      const isAllowed = run.current && (await requestWatch.ask(request.id, run))
      if (wanted.value === next) wanted.value = null
      if (!isAllowed) return refuse(isAsked && run.current)
      return startNavigationTo(destination, next.name, { requestId: request.id })
    },
    async confirmRoute() {
      const { place, selectedIndex } = preview
      if (!place.value) return false
      return startNavigationTo(place.value, place.value.name, { routeIndex: selectedIndex.value })
    },
    takeRoute,
    failRoute,
    arrive,
  }
}
