import * as v from 'valibot'
import { rowsUpTo } from '../../fields'
import type { Service } from '../../service'
import type { Position, User } from '../../state'
import { anchorRecord, confirmedBy, isAbroad, rollBack, type Anchor } from './anchors'

const Rollback = v.object({ modality: v.picklist(['wifi', 'cell']), fingerprintKey: v.string() })
const Wanted = v.object({ limit: v.optional(rowsUpTo(5000), '5000'), outside: v.optional(v.string()) })
const mostUsers = 500
const freshMs = 2 * 60_000

/** What the service has learned of Wi-Fi networks and phone masts, and where people are now. */
export function adminRadioMap({ admin, state }: Service) {
  const operators = admin('system_diagnostics')
  const ofType = (type: Anchor['type']) => [...state.anchors.values()].filter(anchor => anchor.type === type)

  for (const type of ['wifi', 'cell'] as const) {
    operators('GET', `/${type}-fingerprint/map`, Wanted, ({ input: { limit, outside } }) => {
      const found = ofType(type).filter(anchor => outside !== '1' || isAbroad(anchor))
      const points = found.slice(0, limit).map(anchorRecord)
      return { count: points.length, points }
    })
  }

  operators('GET', '/wifi-fingerprint/stats', () => {
    const { total, verified, verificationBreakdown } = count(ofType('wifi'))
    return { totalFingerprints: total, verifiedFingerprints: verified, verificationBreakdown }
  })
  operators('GET', '/cell-fingerprint/stats', () => {
    const { total, verified, verificationBreakdown } = count(ofType('cell'))
    return { stats: { totalCells: total, verifiedCells: verified, verificationBreakdown } }
  })

  operators('POST', '/admin/fingerprints/rollback', Rollback, ({ input }) =>
    rollBack(state, input.modality, input.fingerprintKey),
  )

  operators('GET', '/admin/users/online', () => {
    const online = [...state.users.values()].filter(user => user.is_online && lastSent(user))
    const users = online.sort((one, other) => lastSent(other)!.timestamp - lastSent(one)!.timestamp)
    const shown = users.slice(0, mostUsers).map(onRadioMap)
    return {
      count: shown.length,
      total: users.length,
      limit: mostUsers,
      truncated: users.length > shown.length,
      users: shown,
    }
  })
}

function count(anchors: Anchor[]) {
  const rules = anchors.map(confirmedBy)
  const by = (rule: 'independent' | 'legacy') => rules.filter(one => one === rule).length
  const verificationBreakdown = { independent: by('independent'), legacy: by('legacy'), other: 0 }
  return { total: anchors.length, verified: rules.filter(Boolean).length, verificationBreakdown }
}

const lastSent = ({ hidden }: User): Position | null => hidden.reported_position ?? hidden.position

function onRadioMap(user: User) {
  const { position, reported_position, warning_points } = user.hidden
  return {
    id: user.id,
    full_name: user.full_name,
    phone: user.phone,
    is_online: user.is_online,
    is_available_to_help: user.is_available_to_help,
    last_location_lat: position?.latitude ?? null,
    last_location_lon: position?.longitude ?? null,
    last_location_accuracy: position?.accuracy ?? null,
    last_location_source: position?.source ?? null,
    last_location_speed: position?.speed ?? null,
    last_location_heading: position?.heading ?? null,
    reported_location_lat: reported_position?.latitude ?? null,
    reported_location_lon: reported_position?.longitude ?? null,
    location_trusted: !reported_position,
    location_is_spoofed: reported_position !== null,
    location_warning_points: warning_points,
    location_fresh: Date.now() - lastSent(user)!.timestamp <= freshMs,
  }
}
