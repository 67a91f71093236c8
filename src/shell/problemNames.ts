import { defineTexts } from '@/lib/texts'

export const soberDriver = ['Трезвый водитель', 'Sober driver'] as const

/** What people need help with, by the codes of the service. */
const names = {
  battery: ['Сел аккумулятор', 'Flat battery'],
  fuel: ['Закончилось топливо', 'Out of fuel'],
  towing: ['Нужна буксировка', 'Needs a tow'],
  tire: ['Прокол колеса', 'Flat tyre'],
  sober_driver: soberDriver,
  road_conflict: ['Конфликт на дороге', 'Conflict on the road'],
  other: ['Другая проблема', 'Another problem'],
  unknown: ['Помощь на дороге', 'Help on the road'],
} as const
const t = defineTexts('problems', names)

export const getProblemTypeName = (type: unknown): string =>
  t(Object.hasOwn(names, String(type)) ? (type as keyof typeof names) : 'unknown')
