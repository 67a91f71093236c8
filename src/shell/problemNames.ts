import { defineTexts } from '@/lib/texts'

export const soberDriver = ['Трезвый водитель', 'Sober driver'] as const

/** What people need help with, by the codes of the service. The types then say where else a new one needs words. */
const names = {
  towing: ['Нужна буксировка', 'Needs a tow'],
  fuel: ['Закончилось топливо', 'Out of fuel'],
  battery: ['Сел аккумулятор', 'Flat battery'],
  tire: ['Прокол колеса', 'Flat tyre'],
  sober_driver: soberDriver,
  other: ['Другая проблема', 'Another problem'],
  road_conflict: ['Конфликт на дороге', 'Conflict on the road'],
} as const
const t = defineTexts('problems', { ...names, unknown: ['Помощь на дороге', 'Roadside help'] })

export type ProblemType = keyof typeof names
export const PROBLEM_TYPES = Object.keys(names) as ProblemType[]
export const isProblemType = (type: unknown): type is ProblemType => Object.hasOwn(names, String(type))

export const getProblemTypeName = (type: unknown): string => t(isProblemType(type) ? type : 'unknown')
