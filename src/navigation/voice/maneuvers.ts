import { defineTexts } from '@/lib/texts'
import type { RouteStep } from '../route'

const t = defineTexts('nav.maneuver', {
  'turn-left': ['Поверните налево', 'Turn left'],
  'turn-right': ['Поверните направо', 'Turn right'],
  'turn-slight-left': ['Плавно поверните налево', 'Bear left'],
  'turn-slight-right': ['Плавно поверните направо', 'Bear right'],
  'turn-sharp-left': ['Резко поверните налево', 'Turn sharp left'],
  'turn-sharp-right': ['Резко поверните направо', 'Turn sharp right'],
  uturn: ['Развернитесь', 'Make a U-turn'],
  straight: ['Продолжайте прямо', 'Continue straight'],
  continue: ['Продолжайте движение', 'Continue'],
  'merge-left': ['Перестройтесь влево', 'Merge left'],
  'merge-right': ['Перестройтесь вправо', 'Merge right'],
  'ramp-left': ['Съезд налево', 'Take the exit on the left'],
  'ramp-right': ['Съезд направо', 'Take the exit on the right'],
  'fork-left': ['Держитесь левее', 'Keep left'],
  'fork-right': ['Держитесь правее', 'Keep right'],
  'end-of-road-left': ['В конце дороги налево', 'At the end of the road, turn left'],
  'end-of-road-right': ['В конце дороги направо', 'At the end of the road, turn right'],
  roundabout: ['На кольце', 'At the roundabout'],
  'exit-roundabout': ['Съезд с кольца', 'Exit the roundabout'],
  arrive: ['Вы прибыли', 'You have arrived'],
  'arrive-left': ['Пункт назначения слева', 'Your destination is on the left'],
  'arrive-right': ['Пункт назначения справа', 'Your destination is on the right'],
  depart: ['Начните движение', 'Start driving'],
  notification: [''],
})

export const MANEUVER_ICONS = {
  'turn-left': '⬅️',
  'turn-right': '➡️',
  'turn-slight-left': '↖️',
  'turn-slight-right': '↗️',
  'turn-sharp-left': '⤴️',
  'turn-sharp-right': '⤵️',
  uturn: '🔄',
  straight: '⬆️',
  continue: '⬆️',
  'merge-left': '↩️',
  'merge-right': '↪️',
  'ramp-left': '↙️',
  'ramp-right': '↘️',
  'fork-left': '↖️',
  'fork-right': '↗️',
  'end-of-road-left': '⬅️',
  'end-of-road-right': '➡️',
  roundabout: '🔃',
  'exit-roundabout': '↪️',
  arrive: '🏁',
  'arrive-left': '🏁',
  'arrive-right': '🏁',
  depart: '🚀',
  notification: 'ℹ️',
} satisfies Record<Parameters<typeof t>[0], string>

type Maneuver = keyof typeof MANEUVER_ICONS
const isKnown = (key: string): key is Maneuver => Object.hasOwn(MANEUVER_ICONS, key)

const say = defineTexts('nav.instruction', {
  ferry: ['Переправа на пароме', 'Take the ferry'],
  ferryNamed: ['Переправа на пароме: {name}', 'Take the ferry: {name}'],
  // Russian would bend the name.
  onto: ['{text}, {name}', '{text} onto {name}'],
  exit: ['На кольце {exit}-й съезд', 'At the roundabout, take exit {exit}'],
})

/** A maneuver in the planner's own words, such as `turn-slight left`, and its icon. */
export function readManeuver(type: string, modifier?: string) {
  const maneuver = modifier ? `${type}-${modifier}` : type
  const known = findKnown(maneuver)
  return { maneuver, icon: known ? MANEUVER_ICONS[known] : '→' }
}

/** The planner writes "turn-slight left", and several names for what a driver does in the same way. */
function findKnown(maneuver: string): Maneuver | undefined {
  const key = maneuver
    .replaceAll(' ', '-')
    .replace(/^o(n|ff)-ramp/, 'ramp')
    .replace('rotary', 'roundabout')
    .replace(/^(continue|roundabout-turn)-/, 'turn-')
    .replace('turn-uturn', 'uturn')
  return [key, key.replace(/slight-|sharp-/, '')].find(isKnown)
}

/** The end of the way, unless the planner says on which side it lies. */
export const isPlainArrival = ({ maneuver }: Pick<RouteStep, 'maneuver'>) =>
  /^arrive(-straight|-uturn)?$/.test(maneuver)

export type ManeuverOfStep = Pick<RouteStep, 'maneuver' | 'mode' | 'exit'> & { name?: string }

/** What is said and shown of a maneuver, in the language of now: a route may be older than the choice of it. */
export function instructionOf({ maneuver, mode, exit, name }: ManeuverOfStep): string {
  const [type = ''] = maneuver.split('-')
  const arrives = type === 'arrive'
  if (mode === 'ferry' && !arrives) return name ? say('ferryNamed', { name }) : say('ferry')
  // Planners give the number again where one leaves: nobody shall begin to count there.
  if (exit && /^(roundabout|rotary)/.test(maneuver)) return say('exit', { exit })
  const text = t(findKnown(maneuver) ?? findKnown(type) ?? 'continue')
  return text && name && !arrives ? say('onto', { text, name }) : text
}
