import IconHelper from '~icons/ph/car-fill'
import { formatCoordinates } from '@/lib/formatCoordinates'
import { withoutBidiControls } from '@/lib/withoutBidiControls'
import { formatFigure } from '@/ui/formatFigure'
import { conditionLooks } from '../../../frame/conditionLooks'
import type { OnlineUserPosition } from '../onlineUsers'
import { accuracyText, personKind, sourceText, speedText } from '../pointFormats'
import t from '../pointTexts'
import type { CellAnchor, RadioAnchor, WifiAnchor } from '../radioAnchors'

export type MapPoint = RadioAnchor | (OnlineUserPosition & { type: 'user' })

const ofWifi = (anchor: WifiAnchor) => ({
  [t('field.bssid')]: anchor.bssid,
  [t('field.ssid')]: withoutBidiControls(anchor.ssid) || t('value.hidden'),
  [t('field.observations')]: formatFigure(anchor.observations),
  [t('field.accuracy')]: accuracyText(anchor.accuracy),
})
const ofCell = (anchor: CellAnchor) => ({
  [t('field.cellId')]: `MCC:${anchor.mcc} MNC:${anchor.mnc} LAC:${anchor.lac} CID:${anchor.cid}`,
  [t('field.operator')]: anchor.operatorName ?? t('value.unknown'),
  [t('field.network')]: anchor.networkType,
  [t('field.observations')]: formatFigure(anchor.observations),
  [t('field.radius')]: accuracyText(anchor.accuracy),
})
const ofUser = (user: OnlineUserPosition) => ({
  [t('field.source')]: sourceText(user.source),
  [t('field.accuracy')]: accuracyText(user.accuracy),
  [t('field.speed')]: speedText(user.speed),
  [t('field.position')]: t(
    user.positionKind === 'reported' ? 'value.reportedPosition' : 'value.trustedPosition',
  ),
  [t('field.warnings')]: formatFigure(user.warningPoints),
})

export function pointFacts(point: MapPoint): Record<string, string> {
  const own = point.type === 'user' ? ofUser(point) : point.type === 'wifi' ? ofWifi(point) : ofCell(point)
  return { ...own, [t('field.coordinates')]: formatCoordinates(point) }
}

const personLooks = {
  suspect: conditionLooks.critical,
  helper: { tone: 'warning', icon: IconHelper },
  user: conditionLooks.ok,
} as const

export function pointStatus(point: MapPoint) {
  if (point.type === 'user') {
    const kind = personKind(point)
    return { ...personLooks[kind], text: t(`value.${kind}`) }
  }
  return point.isVerified
    ? { ...conditionLooks.ok, text: t('value.verified') }
    : { ...conditionLooks.unknown, text: t('value.pending') }
}
