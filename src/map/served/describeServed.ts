import type { HelpRequest } from '@/requests/helpRequest'
import { formatDistance } from '@/requests/requestWords'
import t from './servedTexts'

const problems = [
  'battery',
  'fuel',
  'tire',
  'engine',
  'towing',
  'tow',
  'sober_driver',
  'road_conflict',
] as const
const LONGEST_ADDRESS = 40

/** How far somebody who needs help still is, as far as it is known. */
export interface Way {
  minutes?: number | null
  km?: number | null
}

/** What the helper reads about a request on the way to it. */
export function describeServed({ problem_type, user, address }: HelpRequest, { minutes, km }: Way) {
  const problem = problems.find(type => type === problem_type) ?? 'other'
  return {
    title: t(`problem.${problem}`),
    name: user?.full_name || t('driver'),
    address: cut(address) || t('noAddress'),
    eta: minutes && minutes > 0 ? t('eta', { minutes: Math.max(1, Math.round(minutes)) }) : '',
    distance: km && km > 0 ? formatDistance(km) : '',
  }
}

const cut = (address?: string | null) =>
  address && address.length > LONGEST_ADDRESS ? `${address.slice(0, LONGEST_ADDRESS)}...` : address
