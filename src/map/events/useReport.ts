import { computed, ref, watch, type Ref } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { createResendKey } from '@/lib/resendKey'
import { interfaceLocale } from '@/lib/texts'
import type { Run } from '@/lib/useLatest'
import { reverseGeocode } from '@/location/geocoding/geocodingService'
import { apiService } from '@/server/api/apiService'
import type { NewMapEvent } from '@/server/api/endpoints/map'
import { acknowledged } from '@/server/api/replies'
import { failureText } from '@/shell/errorTexts/failureText'
import { useSending } from '@/shell/loading/useSending'
import { useToast } from '@/shell/toasts/useToast'
import { findOneself } from '../findOneself'
import type { EventKind } from './eventKinds'
import t from './reportTexts'

const noPlace = new Error('No position for the event')

export interface ReportDraft {
  kind?: EventKind
  description: string
  /* Only for events of their own kind. */
  name: string
  sign: 'emoji' | 'image'
  emoji: string
  /** A data URL. */
  picture: string
}
const emptyDraft = (): ReportDraft => ({ description: '', name: '', sign: 'emoji', emoji: '', picture: '' })

/** What somebody reports to the others: it stays written until it is on the map. */
export function useReport(
  place: Ref<LatLon | null>,
  /** Where the person was as they began to write; null when nobody could tell. */
  seenFrom: () => Promise<LatLon | null>,
  sayPublished: (isDone: boolean) => void,
) {
  const toast = useToast()
  const draft = ref(emptyDraft())

  watch(
    () => draft.value.kind,
    kind => kind === 'custom' || Object.assign(draft.value, { name: '', emoji: '', picture: '' }),
  )

  const missing = computed(() => {
    const { kind, sign, emoji, picture } = draft.value
    if (!kind) return t('chooseType')
    if (kind !== 'custom') return null
    if (sign === 'emoji') return emoji ? null : t('chooseEmoji')
    return picture ? null : t('choosePhoto')
  })

  const form = () => JSON.stringify([draft.value, place.value])
  const resendKey = createResendKey()

  async function publish(run: Run) {
    const written = form()
    const report = { ...draft.value }
    const at = place.value ?? (await seenFrom()) ?? (await findOneself())
    if (!at) throw noPlace
    const found = run.current ? await reverseGeocode(at.lat, at.lon, interfaceLocale.value) : null
    if (!run.current) return
    const event = eventOf(report, at, found?.fullName)
    const reply = acknowledged(await apiService.createMapEvent(event, resendKey.of(written), run))
    if (!run.current) return

    toast.success(String(reply.message ?? t('published')), t('done'))
    // Whoever has gone on writing meanwhile has more to report.
    const isDone = form() === written
    if (isDone) {
      draft.value = { ...emptyDraft(), sign: report.sign }
      place.value = null
    }
    sayPublished(isDone)
  }
  const publishing = useSending(
    publish,
    () => t('failed'),
    (failure, fallback) => (failure === noPlace ? t('noPlace') : failureText(failure, fallback)),
  )
  /** Nobody waits any more for a report that is out of sight, and the next one is another, even in the same words. */
  function giveUp() {
    publishing.end()
    resendKey.forget()
  }
  return { draft, missing, publishing, giveUp }
}

function eventOf({ kind, ...report }: ReportDraft, { lat, lon }: LatLon, address?: string): NewMapEvent {
  const event: NewMapEvent = {
    event_type: kind!,
    latitude: lat,
    longitude: lon,
    address: address?.trim() || undefined,
    description: report.description.trim() || null,
    severity: 'medium',
  }
  if (kind !== 'custom') return event
  return {
    ...event,
    custom_name: report.name.trim() || t('customLong'),
    custom_icon: report.sign === 'emoji' ? report.emoji : report.picture,
    custom_icon_type: report.sign,
  }
}
