import { h, type Component } from 'vue'
import IconUTurn from '~icons/ph/arrow-u-left-down-fill'
import IconStraight from '~icons/ph/arrow-up-fill'
import IconLeft from '~icons/ph/arrow-bend-up-left-fill'
import IconRight from '~icons/ph/arrow-bend-up-right-fill'
import IconRoundabout from '~icons/ph/arrow-counter-clockwise-fill'
import IconSlightLeft from '~icons/ph/arrow-up-left-fill'
import IconSlightRight from '~icons/ph/arrow-up-right-fill'
import IconFerry from '~icons/ph/boat'
import IconArrive from '~icons/ph/flag-checkered-fill'
import type { RouteStep } from '../route'

/** The icons know no turn that leads back. This one is drawn like theirs, to the left. */
const sharpTurn = (transform?: string) => () =>
  h('svg', { class: 'icon', viewBox: '0 0 256 256' }, [
    h('g', { transform }, [
      h('path', { d: 'M192 212V52l-96 96', fill: 'none', 'stroke-width': 26, 'stroke-linecap': 'round' }),
      h('path', { d: 'M48 116v88h88Z' }),
    ]),
  ])

/** The first that the maneuver's name contains. */
const ICONS: [RegExp, Component][] = [
  [/arrive/, IconArrive],
  [/depart/, IconStraight],
  [/roundabout|rotary/, IconRoundabout],
  [/uturn/, IconUTurn],
  [/sharp left/, sharpTurn()],
  [/slight left/, IconSlightLeft],
  [/left/, IconLeft],
  [/sharp right/, sharpTurn('matrix(-1 0 0 1 256 0)')],
  [/slight right/, IconSlightRight],
  [/right/, IconRight],
]

export function maneuverIcon(step?: Pick<RouteStep, 'maneuver' | 'mode'>): Component {
  const { maneuver = '', mode } = step ?? {}
  if (mode === 'ferry' && !maneuver.includes('arrive')) return IconFerry
  return ICONS.find(([name]) => name.test(maneuver))?.[1] ?? IconStraight
}
