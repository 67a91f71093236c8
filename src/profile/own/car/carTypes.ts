import { defineTexts } from '@/lib/texts'

const t = defineTexts('profile.car', {
  sedan: ['Седан', 'Saloon'],
  suv: ['Внедорожник/Кроссовер', 'SUV/Crossover'],
  truck: ['Грузовик', 'Lorry'],
  van: ['Минивэн', 'Van'],
  motorcycle: ['Мотоцикл', 'Motorcycle'],
  other: ['Другое', 'Other'],
})

/** In the order in which they are offered. */
export const CAR_TYPES = ['sedan', 'suv', 'truck', 'van', 'motorcycle', 'other'] as const
export type CarType = (typeof CAR_TYPES)[number]

export const isCarType = (type: unknown): type is CarType => CAR_TYPES.includes(type as CarType)

/** What the application doesn't know stands as it is. */
export const carTypeName = (type: string): string => (isCarType(type) ? t(type) : type)
