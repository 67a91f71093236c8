import IconBattery from '~icons/ph/car-battery'
import IconFuel from '~icons/ph/gas-pump'
import IconKey from '~icons/ph/key'
import IconTire from '~icons/ph/tire'
import IconTow from '~icons/ph/truck'
import IconRepair from '~icons/ph/wrench'
import t from './homePeopleTexts'
import type { HelperSkill } from './userCards'

export const skillIcons = {
  tire_change: IconTire,
  battery_jump: IconBattery,
  fuel_delivery: IconFuel,
  towing: IconTow,
  minor_repair: IconRepair,
  locksmith: IconKey,
} as const satisfies Record<HelperSkill, unknown>

export const skillName = (skill: HelperSkill): string => t(`skill.${skill}`)
