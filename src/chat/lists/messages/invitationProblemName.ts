import { defineTexts } from '@/lib/texts'
import { getProblemTypeName, isProblemType } from '@/shell/problemNames'

/** What only older invitations ask for, and what has another name here than elsewhere. */
const names = {
  flat_tire: ['Пробито колесо', 'Flat tyre'],
  fuel: ['Кончилось топливо', 'Out of fuel'],
  tow: ['Нужна буксировка', 'Needs a tow'],
  engine: ['Проблема с двигателем', 'Engine problem'],
  keys: ['Заблокированы ключи', 'Keys locked in'],
  accident: ['ДТП', 'Accident'],
  other: ['Другое', 'Something else'],
} as const
const t = defineTexts('problemType', { ...names, fallback: ['Помощь', 'Help'] })

/** What a friend asks to help with. */
export function invitationProblemName(type: string | undefined): string {
  if (!type) return t('fallback')
  if (Object.hasOwn(names, type)) return t(type as keyof typeof names)
  return isProblemType(type) ? getProblemTypeName(type) : type
}
