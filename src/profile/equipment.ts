import IconCanister from '~icons/ph/gas-can'
import IconRope from '~icons/ph/link-simple'
import IconCables from '~icons/ph/plugs'
import IconTyre from '~icons/ph/tire'
import IconTools from '~icons/ph/toolbox'
import IconCompressor from '~icons/ph/wind'
import IconMechanic from '~icons/ph/wrench'
import { defineTexts } from '@/lib/texts'

const t = defineTexts('profile.equipment', {
  has_jumper_cables: ['Провода', 'Jump leads'],
  has_tow_rope: ['Трос', 'Tow rope'],
  has_fuel_canister: ['Канистра', 'Fuel can'],
  has_compressor: ['Компрессор', 'Compressor'],
  can_change_tire: ['Замена колеса', 'Wheel change'],
  has_tools: ['Инструменты', 'Tools'],
  is_mechanic: ['Автослесарь', 'Mechanic'],
})

/** What people may have in the boot, or can do, in the order in which it is always told. */
export const equipmentIcons = {
  has_jumper_cables: IconCables,
  has_tow_rope: IconRope,
  has_fuel_canister: IconCanister,
  has_compressor: IconCompressor,
  can_change_tire: IconTyre,
  has_tools: IconTools,
  is_mechanic: IconMechanic,
} as const
export type Equipment = keyof typeof equipmentIcons
export const EQUIPMENT = Object.keys(equipmentIcons) as Equipment[]

export const equipmentName = (equipment: Equipment): string => t(equipment)
