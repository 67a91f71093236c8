import { computed, reactive, ref, watch, onScopeDispose } from 'vue'
import { asRecord } from '@/lib/records'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import type { HelpRequest } from '../records'
import t from './trackerTexts'

const CLOCK_MS = 30_000

/** Follows the helper who is on the way: how long, how far, and how fresh and exact that is. */
export function useHelperTracker(getRequest: () => HelpRequest | undefined) {
  const drive = reactive({
    minutes: 0,
    km: 0,
    /** Where the drive began. */
    startKm: 0,
    position: null as { lat: number; lon: number } | null,
    accuracy: null as number | null,
    updatedAt: Date.now(),
  })
  const now = ref(Date.now())
  const clock = setInterval(() => (now.value = Date.now()), CLOCK_MS)
  onScopeDispose(() => clearInterval(clock))

  // What a reload brings is older than what has been told live; it only fills in what is missing.
  watch(
    () => getRequest()?.id,
    () => {
      const { en_route_eta, en_route_distance } = getRequest() ?? {}
      const [minutes, km] = [Number(en_route_eta) || 0, Number(en_route_distance) || 0]
      Object.assign(drive, {
        minutes,
        km,
        startKm: km,
        position: null,
        accuracy: null,
        updatedAt: Date.now(),
      })
    },
    { immediate: true },
  )
  watch(
    () => [Number(getRequest()?.en_route_eta), Number(getRequest()?.en_route_distance)],
    ([minutes, km]) => {
      if (minutes! > 0) drive.minutes = minutes!
      if (km! > 0) {
        drive.km = km!
        drive.startKm = Math.max(drive.startKm, km!)
      }
    },
  )

  const concernsUs = (event: unknown) => String(asRecord(event).helpRequestId) === getRequest()?.id
  useSocketEvents({
    'helper:location_update'(event) {
      if (!concernsUs(event)) return
      const { eta_minutes, distance_km, latitude, longitude, accuracy } = asRecord(event)
      // A position without a distance doesn't mean that the helper is here.
      if (typeof eta_minutes === 'number') drive.minutes = eta_minutes
      if (typeof distance_km === 'number') {
        drive.km = distance_km
        drive.startKm ||= distance_km
      }
      const [lat, lon] = [Number(latitude), Number(longitude)]
      if (lat && lon) drive.position = { lat, lon }
      drive.accuracy = Number(accuracy) || null
      drive.updatedAt = now.value = Date.now()
    },
    'helper:heartbeat'(event) {
      if (concernsUs(event)) drive.updatedAt = now.value = Date.now()
    },
  })

  const freshness = computed(() => {
    const seconds = Math.round((now.value - drive.updatedAt) / 1000)
    if (seconds < 60) return t('justNow')
    return seconds < 120 ? t('minuteAgo') : t('minutesAgo', { minutes: Math.round(seconds / 60) })
  })

  return {
    drive,
    isKnown: computed(() => drive.minutes > 0 || drive.km > 0 || drive.position !== null),
    way: computed(() => (drive.startKm > 0 ? (drive.startKm - drive.km) / drive.startKm : 0)),
    note: computed(() => {
      const { accuracy } = drive
      const updated = t('updatedAt', { time: freshness.value })
      return accuracy ? `${updated} · ${t('accuracyMeters', { meters: Math.round(accuracy) })}` : updated
    }),
  }
}
