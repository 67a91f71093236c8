import { formatFigure } from '@/ui/formatFigure'
import uiTexts from '@/ui/texts'
import { formatClockTime } from './voice/formats'

/** What FigureReading shows large, and small beside it. */
interface Figure {
  value: number | string
  unit?: string
}

const oneDecimal = { minimumFractionDigits: 1, maximumFractionDigits: 1 }

/** What isn't known yet. */
const UNKNOWN = '--'

export function distanceFigure(meters?: number): Figure {
  if (meters === undefined) return { value: UNKNOWN, unit: uiTexts('kilometres') }
  if (Math.round(meters) < 1000) return { value: Math.round(meters), unit: uiTexts('metres') }
  const kilometers = meters / 1000
  return {
    // Nobody counts the last hundred metres of a long way.
    value: formatFigure(kilometers, kilometers < 100 ? oneDecimal : { maximumFractionDigits: 0 }),
    unit: uiTexts('kilometres'),
  }
}

/** Whole minutes; from an hour on, hours and minutes like a clock. */
export function durationFigure(seconds = 0): Figure {
  if (!(seconds > 0)) return { value: UNKNOWN, unit: uiTexts('minutes') }
  const minutes = Math.max(Math.round(seconds / 60), 1)
  if (minutes < 60) return { value: minutes, unit: uiTexts('minutes') }
  return {
    value: `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`,
    unit: uiTexts('hours'),
  }
}

/** When somebody arrives who needs so long. English clocks say which half of the day it is. */
export function arrivalFigure(seconds = 0, now = Date.now()): Figure {
  if (!(seconds > 0)) return { value: '--:--' }
  const [value = '', unit] = formatClockTime(now + seconds * 1000).split(/\s/)
  return { value, unit }
}
