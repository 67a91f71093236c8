import { interfaceLocale } from '@/lib/texts'
import { withDeadline } from '@/lib/withDeadline'
import { reverseGeocode } from '@/location/geocoding/geocodingService'
import { refusalCode, statusOf } from '@/server/api/requestErrors'
import t from './requestTexts'

/* What every way to a new request needs. */

const REFUSALS = new Map(
  Object.entries({
    NEW_REQUESTS_PAUSED: 'paused',
    PHONE_NOT_VERIFIED: 'phoneNotVerified',
    PROBLEM_TYPE_DISABLED: 'problemDisabled',
    AMOUNT_OUT_OF_RANGE: 'amountOutOfRange',
    DAILY_REQUEST_LIMIT: 'dailyLimit',
    409: 'activeRequest',
    429: 'dailyLimit',
  } as const),
)

/** Why the service wants no new request, by its code or else its status; each screen has its own words for it. */
export const whyRefused = (failure: unknown) =>
  REFUSALS.get(refusalCode(failure)) ?? REFUSALS.get(String(statusOf(failure)))

/** Helpers find the way by coordinates, too: nobody in trouble waits longer for the name of a street. */
const TO_NAME_MS = 6000

/** The address of a place, by its coordinates where nobody knows a better one. */
export async function findAddress(lat: number, lon: number, wanted: 'name' | 'fullName' = 'fullName') {
  const look = () => reverseGeocode(lat, lon, interfaceLocale.value)
  const place = await withDeadline(TO_NAME_MS, look).catch(() => null)
  const address = place?.[wanted].trim() ?? ''
  return address.length < 5
    ? t('coordinates', { latitude: lat.toFixed(6), longitude: lon.toFixed(6) })
    : address.slice(0, 255)
}
