import IconExperienced from '~icons/ph/car-profile-fill'
import IconMaster from '~icons/ph/medal-fill'
import IconNovice from '~icons/ph/plant-fill'
import IconHero from '~icons/ph/shield-star-fill'
import { defineTexts } from '@/lib/texts'

export const HELPER_LEVELS = ['novice', 'experienced', 'master', 'road_hero'] as const
export type HelperLevel = (typeof HELPER_LEVELS)[number]

const t = defineTexts('helperProgress', {
  'level.novice': ['Новичок', 'Novice'],
  'level.experienced': ['Опытный', 'Experienced'],
  'level.master': ['Мастер', 'Master'],
  'level.roadHero': ['Герой дорог', 'Road hero'],
})

const levels = {
  novice: ['level.novice', IconNovice],
  experienced: ['level.experienced', IconExperienced],
  master: ['level.master', IconMaster],
  road_hero: ['level.roadHero', IconHero],
} as const

export const levelName = (level: HelperLevel): string => t(levels[level][0])
export const levelIcon = (level: HelperLevel) => levels[level][1]
