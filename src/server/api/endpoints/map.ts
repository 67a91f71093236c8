import { body, keyed, noRetry, query, seconds, unshared, type Abortable } from '../requestOptions'
import { DELETE, GET, POST } from '../send'

export interface NewMapEvent {
  event_type: string
  latitude: number
  longitude: number
  address?: string
  description: string | null
  severity: 'medium'
  /* Only for events of the type "custom". */
  custom_name?: string
  /** An emoji, or a picture as a data URL. */
  custom_icon?: string
  custom_icon_type?: 'emoji' | 'image'
}

/** What drivers tell each other about the road, and where they find fuel. */
export const mapApi = {
  /** Within a radius in kilometres; all of them without a place. */
  getMapEvents: (around: { radius: number; latitude?: number; longitude?: number }, options?: Abortable) =>
    GET`/map-events`(query(around), unshared, options),
  getMyMapEvents: (options?: Abortable) => GET`/map-events/my`(unshared, options),
  getMapEvent: (eventId: string, options?: Abortable) => GET`/map-events/${eventId}`(unshared, options),
  createMapEvent: (event: NewMapEvent, idempotencyKey: string, options?: Abortable) =>
    POST`/map-events`(body(event), keyed(idempotencyKey), noRetry, options),
  deleteMapEvent: (eventId: string, options?: Abortable) => DELETE`/map-events/${eventId}`(options),
  voteMapEvent: (eventId: string, vote: 'confirm' | 'report', options?: Abortable) =>
    POST`/map-events/${eventId}/vote`(body({ vote_type: vote }), options),
  getMapEventComments: (eventId: string, options?: Abortable) =>
    GET`/map-events/${eventId}/comments`(unshared, options),
  addMapEventComment: (eventId: string, message: string, idempotencyKey: string, options?: Abortable) =>
    POST`/map-events/${eventId}/comments`(body({ message }), keyed(idempotencyKey), noRetry, options),

  getFuelStations: (box: { south: number; west: number; north: number; east: number }, options?: Abortable) =>
    GET`/fuel-stations`(query(box), seconds(10), options),
}
