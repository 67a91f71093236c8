import { expect, it, vi } from 'vitest'
import type { RouterHistory } from 'vue-router'
import { settings } from '@/settings'
import { canonicalizeLandingAddress, canonicalLandingUrl } from './landingAddress'

const CAMPAIGN = 'utm_source=yandex&utm_medium=cpc&utm_campaign=kivrel_northwest_pilot_20261004'

it.each([
  ['/', '/'],
  [`/register?${CAMPAIGN}&yclid=123&utm_term=tow`, `/register?${CAMPAIGN}&yclid=123`],
  [`/?utm_content=a%20b&${CAMPAIGN}`, `/?${CAMPAIGN}`],
  [`/?${CAMPAIGN}&utm_source=yandex`, null],
  [`/?${CAMPAIGN}1`, null],
  [`/?${CAMPAIGN}&yclid=12a`, null],
  [`/?${CAMPAIGN}&constructor=1`, null],
  ['/?yclid=123', null],
  ['/#top', null],
  ['/login', null],
])('knows %s as %s', (address, canonical) => {
  const expected = canonical && settings.origin + canonical
  expect(canonicalLandingUrl(settings.origin + address)).toBe(expected)
})

it.each(['https://evil.example/', 'https://me:secret@kivrel.example/', 'about:blank', ''])(
  'does not know %s',
  address => expect(canonicalLandingUrl(address)).toBeNull(),
)

it.each([
  ['tow', `/?${CAMPAIGN}`],
  ['tyre', undefined],
])('shortens the address of the term "tow" when the term "%s" is kept', (utm_term, shortened) => {
  const { origin } = settings
  settings.origin = location.origin
  window.history.replaceState(null, '', `/?${CAMPAIGN}&utm_term=tow`)
  const kept = Object.fromEntries(new URLSearchParams(CAMPAIGN))
  const utm = { ...kept, utm_term, captured_at: '', landing_page: '/' }
  const replace = vi.fn()
  canonicalizeLandingAddress({ replace } as unknown as RouterHistory, { utm, referral: null })
  expect(replace.mock.calls).toEqual(shortened ? [[shortened]] : [])
  settings.origin = origin
})
