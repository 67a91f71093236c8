import IconHelper from '~icons/ph/car-fill'
import { exactPlace } from '@/lib/exactPlace'
import { withoutTurns } from '@/lib/withoutTurns'
import { formatFigure } from '@/ui/formatFigure'
import { levels } from '../../../frame/levels'
import type { OnlineUserPosition } from '../onlineUsers'
import { accuracyText, kindOf, sourceText, speedText } from '../pointFormats'
import t from '../pointTexts'
import type { CellAnchor, RadioAnchor, WifiAnchor } from '../radioAnchors'

export type MapPoint = RadioAnchor | (OnlineUserPosition & { type: 'user' })
type Facts = [label: Parameters<typeof t>[0], value: string][]

const ofWifi = (anchor: WifiAnchor): Facts => [
  ['field.bssid', anchor.bssid],
  ['field.ssid', withoutTurns(anchor.ssid) || t('value.hidden')],
  ['field.observations', formatFigure(anchor.observations)],
  ['field.accuracy', accuracyText(anchor.accuracy)],
]
const ofCell = (anchor: CellAnchor): Facts => [
  ['field.cellId', `MCC:${anchor.mcc} MNC:${anchor.mnc} LAC:${anchor.lac} CID:${anchor.cid}`],
  ['field.operator', anchor.operatorName ?? t('value.unknown')],
  ['field.network', anchor.networkType],
  ['field.observations', formatFigure(anchor.observations)],
  ['field.radius', accuracyText(anchor.accuracy)],
]
const ofUser = (user: OnlineUserPosition): Facts => [
  ['field.source', sourceText(user.source)],
  ['field.accuracy', accuracyText(user.accuracy)],
  ['field.speed', speedText(user.speed)],
  [
    'field.position',
    t(user.positionKind === 'reported' ? 'value.reportedPosition' : 'value.trustedPosition'),
  ],
  ['field.warnings', formatFigure(user.warningPoints)],
]

export function pointFacts(point: MapPoint): Facts {
  const own = point.type === 'user' ? ofUser(point) : point.type === 'wifi' ? ofWifi(point) : ofCell(point)
  return [...own, ['field.coordinates', exactPlace(point)]]
}

const userLevels = {
  suspect: levels.critical,
  helper: { tone: 'warning', icon: IconHelper },
  user: levels.ok,
} as const

export function pointStatus(point: MapPoint) {
  if (point.type === 'user') {
    const kind = kindOf(point)
    return { ...userLevels[kind], text: t(`value.${kind}`) }
  }
  return point.isVerified
    ? { ...levels.ok, text: t('value.verified') }
    : { ...levels.unknown, text: t('value.pending') }
}
