import IconBattery from '~icons/ph/car-battery'
import IconFuel from '~icons/ph/gas-pump'
import IconSober from '~icons/ph/steering-wheel'
import IconWheel from '~icons/ph/tire'
import IconTowing from '~icons/ph/truck'
import IconOther from '~icons/ph/wrench'

/** What members help each other with, in the order in which it is offered. */
export const HELP_CASES = [
  { id: 'battery', title: 'case.battery.title', icon: IconBattery },
  { id: 'fuel', title: 'case.fuel.title', icon: IconFuel },
  { id: 'tire', title: 'case.tire.title', icon: IconWheel },
  { id: 'towing', title: 'case.towing.title', icon: IconTowing },
  { id: 'sober_driver', title: 'case.sober.title', icon: IconSober },
  { id: 'other', title: 'case.other.title', icon: IconOther },
] as const
export type HelpCase = (typeof HELP_CASES)[number]
