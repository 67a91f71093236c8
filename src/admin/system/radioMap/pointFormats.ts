import { formatFigure } from '@/ui/formatFigure'
import type { OnlineUserPosition } from './onlineUsers'
import t from './pointTexts'

export const accuracyText = (meters?: number | null) =>
  meters == null ? t('value.unknown') : t('value.meters', { value: formatFigure(Math.round(meters)) })

/** Somebody whose speed isn't known counts as standing. */
export const speedText = (metersPerSecond?: number | null) =>
  t('value.kmh', { value: ((metersPerSecond ?? 0) * 3.6).toFixed(1) })

/** Which sign somebody has on the map; `value.…` tells it in words. */
export const personKind = ({ isSuspect, isHelper }: OnlineUserPosition) =>
  isSuspect ? 'suspect' : isHelper ? 'helper' : 'user'

export const sourceText = (source: string) => (source === 'unknown' ? t('value.unknown') : source)
