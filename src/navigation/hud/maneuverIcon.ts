import type { Component } from 'vue'
import IconUTurn from '~icons/ph/arrow-u-left-down-fill'
import IconStraight from '~icons/ph/arrow-up-fill'
import IconLeft from '~icons/ph/arrow-bend-up-left-fill'
import IconRight from '~icons/ph/arrow-bend-up-right-fill'
import IconRoundabout from '~icons/ph/arrow-counter-clockwise-fill'
import IconSharpLeft from '~icons/ph/arrow-down-left-fill'
import IconSharpRight from '~icons/ph/arrow-down-right-fill'
import IconSlightLeft from '~icons/ph/arrow-up-left-fill'
import IconSlightRight from '~icons/ph/arrow-up-right-fill'
import IconFerry from '~icons/ph/boat-fill'
import IconArrive from '~icons/ph/flag-checkered-fill'
import type { RouteStep } from '../route'

/** The first that the maneuver's name contains. */
const ICONS: [RegExp, Component][] = [
  [/arrive/, IconArrive],
  [/depart/, IconStraight],
  [/roundabout|rotary/, IconRoundabout],
  [/uturn/, IconUTurn],
  [/sharp left/, IconSharpLeft],
  [/slight left/, IconSlightLeft],
  [/left/, IconLeft],
  [/sharp right/, IconSharpRight],
  [/slight right/, IconSlightRight],
  [/right/, IconRight],
]

export function maneuverIcon(step?: Pick<RouteStep, 'maneuver' | 'mode'>): Component {
  const { maneuver = '', mode } = step ?? {}
  if (mode === 'ferry' && !maneuver.includes('arrive')) return IconFerry
  return ICONS.find(([name]) => name.test(maneuver))?.[1] ?? IconStraight
}
