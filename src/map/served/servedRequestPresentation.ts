import { PROBLEM_TYPES, type HelpRequest } from '@/requests/helpRequest'
import t from './servedTexts'

const problems = [...PROBLEM_TYPES, 'engine', 'tow'] as const
const LONGEST_ADDRESS = 40

/** What the helper reads about a request on the way to it. */
export function servedRequestPresentation({ problem_type, user, address }: HelpRequest) {
  const problem = problems.find(type => type === problem_type) ?? 'other'
  return {
    title: t(`problem.${problem}`),
    name: user?.full_name || t('driver'),
    address: cut(address) || t('noAddress'),
  }
}

const cut = (address?: string | null) =>
  address && address.length > LONGEST_ADDRESS ? `${address.slice(0, LONGEST_ADDRESS)}...` : address
