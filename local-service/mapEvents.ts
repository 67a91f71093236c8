/*
 * Defines the kinds of road events with their look and lifetime, and builds new events from
 * reports. A kind in a report picks the hours after which its event expires.
 */
import { randomUUID } from 'node:crypto'
import type { MapEvent } from './state'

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

const days = 24
/**
 * In hours: bad_road lasts 7 * 24 = 168. The Record type demands an entry for every key of
 * eventTypes, so a new kind does not compile without a lifetime.
 */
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

export type Report = Pick<MapEvent, 'event_type' | 'latitude' | 'longitude' | 'user_id'> & Partial<MapEvent>

/** An event as it begins, perhaps some time ago. */
export function newMapEvent(report: Report, created_at = new Date().toISOString()): MapEvent {
  // The report is spread last, so whatever it contains replaces the defaults, even expires_at. A
  // traffic_jam begun at 09:00 expires at 10:00, so one begun long enough ago is already over when
  // created.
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
