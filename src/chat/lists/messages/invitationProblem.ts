import { defineTexts } from '@/lib/texts'
import { getProblemTypeName } from '@/requests/requestWords'

const names = {
  flat_tire: ['Пробито колесо', 'Flat tyre'],
  battery: ['Сел аккумулятор', 'Flat battery'],
  out_of_fuel: ['Кончилось топливо', 'Out of fuel'],
  tow: ['Нужна буксировка', 'Needs a tow'],
  engine: ['Проблема с двигателем', 'Engine trouble'],
  keys_locked: ['Заблокированы ключи', 'Keys locked in'],
  accident: ['ДТП', 'Accident'],
  other: ['Другое', 'Something else'],
  fallback: ['Помощь', 'Help'],
} as const
const t = defineTexts('problemType', names)

const INVITATION_PROBLEM_TYPE_KEYS = new Map<string, keyof typeof names>([
  ['flat_tire', 'flat_tire'],
  ['battery', 'battery'],
  ['fuel', 'out_of_fuel'],
  ['tow', 'tow'],
  ['engine', 'engine'],
  ['keys', 'keys_locked'],
  ['accident', 'accident'],
  ['other', 'other'],
])
const OF_REQUESTS = ['towing', 'tire', 'sober_driver', 'road_conflict']

/** What a friend asks to help with. */
export function invitationProblem(type: string | undefined): string {
  if (!type) return t('fallback')
  if (OF_REQUESTS.includes(type)) return getProblemTypeName(type)
  const key = INVITATION_PROBLEM_TYPE_KEYS.get(type)
  return key ? t(key) : type
}
