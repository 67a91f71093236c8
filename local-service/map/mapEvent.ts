/*
 * Describes warnings on the map with their comments and votes, and makes new ones. The table of
 * types gives both the signs shown to drivers and the type EventType, which in turn forces the
 * table of lifetimes to cover every type. newMapEvent joins a report with defaults and works out
 * from that table when the event ends.
 */
import { randomUUID } from 'node:crypto'

/** What somebody warns other drivers of. */
export interface MapEvent {
  id: string
  event_type: EventType
  latitude: number
  longitude: number
  address: string | null
  description: string | null
  /**
   * Free text; newMapEvent puts "medium" when a report has none.
   */
  severity: string
  /** Only events of the type "custom" have a name and a sign of their own. */
  custom_name: string | null
  /**
   * Holds the emoji itself or the address of a stored picture, depending on custom_icon_type.
   */
  custom_icon: string | null
  custom_icon_type: 'emoji' | 'image' | null
  user_id: string
  /**
   * Both counts are kept in step with the stored votes, one for each person.
   */
  confirmations_count: number
  reports_count: number
  created_at: string
  /** From then on nobody sees it. */
  expires_at: string
}

export interface EventComment {
  id: string
  event_id: string
  user_id: string
  message: string
  created_at: string
}

/**
 * It has no id of its own: the event and the user together identify a vote.
 */
export interface EventVote {
  event_id: string
  user_id: string
  vote_type: 'confirm' | 'report'
}

/** What drivers can warn each other of. */
export const eventTypes = {
  accident: { icon: '💥', label: 'ДТП', color: '#ef4444' },
  traffic_jam: { icon: '🚗', label: 'Пробка', color: '#f97316' },
  police: { icon: '👮', label: 'ДПС', color: '#3b82f6' },
  road_work: { icon: '🚧', label: 'Ремонт', color: '#f59e0b' },
  road_closed: { icon: '⛔', label: 'Дорога перекрыта', color: '#dc2626' },
  bad_road: { icon: '⚠️', label: 'Плохая дорога', color: '#a16207' },
  camera: { icon: '📷', label: 'Камера', color: '#6366f1' },
  ice: { icon: '🧊', label: 'Гололёд', color: '#0ea5e9' },
  flood: { icon: '🌊', label: 'Затопление', color: '#0284c7' },
  custom: { icon: '✨', label: 'Своё', color: '#a855f7' },
}

export type EventType = keyof typeof eventTypes

/**
 * Hours in a day, as the table below counts in hours: 7 * days is 168.
 */
const days = 24
const hoursOfLife: Record<EventType, number> = {
  accident: 2,
  traffic_jam: 1,
  police: 4,
  road_work: 24,
  road_closed: 12,
  bad_road: 7 * days,
  camera: 30 * days,
  ice: 12,
  flood: 6,
  custom: 24,
}

/**
 * Four fields are required; any other field given here replaces its default.
 */
export type Report = Pick<MapEvent, 'event_type' | 'latitude' | 'longitude' | 'user_id'> & Partial<MapEvent>

/** An event as it begins, perhaps some time ago. */
export function newMapEvent(report: Report, created_at = new Date().toISOString()): MapEvent {
  // The report is spread last so that its fields win over the defaults, even over expires_at.
  // Otherwise the end follows from the created_at argument: a traffic_jam begun at 10:00 ends at
  // 11:00.
  return {
    id: randomUUID(),
    address: null,
    description: null,
    severity: 'medium',
    custom_name: null,
    custom_icon: null,
    custom_icon_type: null,
    confirmations_count: 0,
    reports_count: 0,
    created_at,
    expires_at: new Date(Date.parse(created_at) + hoursOfLife[report.event_type] * 3600_000).toISOString(),
    ...report,
  }
}
