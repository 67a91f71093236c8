import { limit } from '@/lib/limit'
import { defineTexts, interfaceLocale } from '@/lib/texts'
import { formatFigure } from '@/ui/formatFigure'
import { NAV_CONFIG } from '../navConfig'
import { roundDistance } from './formats'
import { instructionOf, isPlainArrival, type ManeuverOfStep } from './maneuvers'

/** How many metres before a maneuver it is announced, by the driver's speed in km/h. */
const VOICE_MILESTONE_BANDS = [
  { upTo: 30, milestones: [100, 300] },
  { upTo: 70, milestones: [150, 500] },
  { upTo: 100, milestones: [300, 1000] },
  { upTo: Infinity, milestones: [700, 2000] },
]

const milestonesAt = (speed: number) => VOICE_MILESTONE_BANDS.find(({ upTo }) => speed <= upTo)!.milestones

/** From how many metres on a driver hears of a maneuver. */
export const firstAnnouncementMeters = (speed: number) => Math.max(...milestonesAt(speed))

/** Three seconds of the way, but not so late or so early that the words miss the turn. */
const immediateDistance = (speed: number) => limit(Math.round((speed / 3.6) * 3), 25, 120)

/**
 * Decides when a driver hears of the maneuver ahead: "now", that it comes "soon", or nothing with this position. One for
 * each route.
 */
export function createVoiceMilestoneTracker() {
  let ahead: { step: number; distance: number; isDone: boolean } | null = null

  /** Before a maneuver "now" is only said `within` so many metres. */
  return (step: number, distance: number, speed: number, within = Infinity): 'soon' | 'now' | null => {
    const isFirst = !ahead
    const isSetBack = ahead && (step < ahead.step || (step === ahead.step && distance > ahead.distance))
    // Positions waver: whoever waits at a light between high houses would hear it again and again.
    if (isSetBack && speed < NAV_CONFIG.minSpeedForVoice) return null
    // A maneuver that comes into view is told at once, also where "now" came too early; the first one of a route follows
    // the route's summary.
    if (ahead?.step !== step || (isSetBack && ahead.isDone))
      ahead = { step, distance: isFirst ? distance : Infinity, isDone: false }
    const { distance: before, isDone } = ahead
    ahead.distance = distance
    // Who comes no nearer has left the route, or stands.
    if (isDone || distance >= before) return null
    const immediate = Math.min(immediateDistance(speed), within)
    if (distance < immediate) {
      ahead.isDone = true
      return 'now'
    }
    // "Now" would cut it short.
    if (distance < 2 * immediate) return null
    return milestonesAt(speed).some(milestone => distance <= milestone && milestone < before) ? 'soon' : null
  }
}

const t = defineTexts('nav.announcement', {
  kilometer: ['Через {count} километр {instruction}', 'In {count} kilometer, {instruction}'],
  kilometers: ['Через {count} километра {instruction}', 'In {count} kilometers, {instruction}'],
  meters: ['Через {count} метров {instruction}', 'In {count} meters, {instruction}'],
  destination: ['пункт назначения', 'your destination'],
})

/** The maneuver with the distance to it: "In 300 meters, turn left". */
export function maneuverAnnouncementText(distance: number, step: ManeuverOfStep): string {
  const meters = roundDistance(distance)
  // Nobody has arrived before they are there.
  const text = isPlainArrival(step) ? t('destination') : instructionOf(step)
  const instruction = interfaceLocale.value === 'en' ? text.charAt(0).toLowerCase() + text.slice(1) : text
  if (meters < 1000) return t('meters', { count: meters, instruction })
  return t(meters === 1000 ? 'kilometer' : 'kilometers', { count: formatFigure(meters / 1000), instruction })
}
