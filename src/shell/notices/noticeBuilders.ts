import { readNumber } from '@/lib/unknown'
import { helpRequestIdOf, type HeardEventName } from '@/server/live/events'
import t from './liveNoticeTexts'
import noticeTexts from './noticeTexts'
import type { Acceptance, NewResponse } from './responseNotices'

interface Person {
  full_name?: string
  name?: string
  avatar_url?: string | null
}

/** What an event may bring. The same thing has several names, and any of it may be missing. */
export interface LiveEvent {
  helpRequest?: { problem_type?: string; user?: Person }
  response?: { id?: string; helper?: Person }
  helper?: Person
  helperName?: string
  sender?: Person
  friend?: Person
  problemType?: string
  description?: string
  message?: string
  eta_minutes?: unknown
  distance_km?: unknown
}

export interface Notice {
  title: string
  body: string
  /** The screen that the notice leads to. */
  url: string
  sound?: 'success'
  /** Only for people who are ready to help. */
  forHelpers?: true
  newResponse?: NewResponse
  acceptance?: Acceptance
}

function chatUrl(told: LiveEvent, otherwise: string) {
  const requestId = helpRequestIdOf(told)
  return requestId ? `/chat/${requestId}` : otherwise
}

/** How the ride to the requester goes on. */
const ride = (told: LiveEvent, title: string, body: string): Notice => ({
  sound: 'success',
  title,
  body,
  url: chatUrl(told, '/my-requests'),
})

function estimate(
  { eta_minutes, distance_km }: LiveEvent,
  about: 'arrivesIn' | 'remaining',
  unknown: 'isOnTheWay' | 'isClose',
) {
  const minutes = readNumber(eta_minutes)
  if (!(minutes > 0)) return t(unknown)
  return t(about, { minutes, km: (readNumber(distance_km) || 0).toFixed(1) })
}

/** What people are told about each event, whatever screen they are on. */
export const noticeBuilders: Partial<Record<HeardEventName, (told: LiveEvent) => Notice>> = {
  'helpRequest:new': ({ description }) => ({
    forHelpers: true,
    title: t('requestNearby'),
    body: description || t('asksForHelp'),
    url: '/map',
  }),

  new_response(told) {
    const { response, helper, helperName } = told
    const name = response?.helper?.full_name || helperName || helper?.full_name
    return {
      title: t('newResponse'),
      body: t('readyToHelp', { name: name || t('someone') }),
      url: '/my-requests',
      newResponse: {
        requestId: helpRequestIdOf(told),
        responseId: response?.id,
        helperName: name,
        helperAvatar: response?.helper?.avatar_url || helper?.avatar_url,
      },
    }
  },
  response_accepted(told) {
    const { helpRequest, problemType } = told
    return {
      sound: 'success',
      title: t('yourResponseAccepted'),
      body: t('chosen'),
      url: chatUrl(told, '/my-responses'),
      acceptance: {
        requestId: helpRequestIdOf(told),
        ownerName: helpRequest?.user?.full_name,
        problemType: helpRequest?.problem_type || problemType,
      },
    }
  },
  request_accepted(told) {
    const helperName = told.response?.helper?.full_name
    return {
      sound: 'success',
      title: t('responseAccepted'),
      body: t('isYourHelper', { name: helperName || t('helper') }),
      url: chatUrl(told, '/my-requests'),
      acceptance: { requestId: helpRequestIdOf(told), helperName, isRequesterView: true },
    }
  },
  'helpRequest:accepted': told => ({
    ...ride(told, t('helpFound'), noticeTexts('help.onTheWay', { name: told.helperName || t('helper') })),
    acceptance: { requestId: helpRequestIdOf(told), helperName: told.helperName, isRequesterView: true },
  }),

  'helper:en_route': told => ride(told, t('enRoute'), estimate(told, 'arrivesIn', 'isOnTheWay')),
  'helper:arriving': told => ride(told, t('arriving'), estimate(told, 'remaining', 'isClose')),
  'helper:arrived': told =>
    ride(told, t('arrived'), t('hasArrived', { name: told.helperName || t('helper') })),

  friend_request_nearby: ({ message }) => ({
    forHelpers: true,
    title: t('friendAsks'),
    body: message || t('friendNearby'),
    url: '/map',
  }),
  friend_request_received: ({ sender }) => ({
    title: t('friendRequest'),
    body: t('wantsToBeFriend', { name: sender?.full_name || t('user') }),
    url: '/profile',
  }),
  friend_request_accepted: ({ friend }) => ({
    title: t('friends'),
    body: t('acceptedFriend', { name: friend?.full_name || t('user') }),
    url: '/profile',
  }),
  'request:shared': ({ sender, message, description }) => ({
    title: t('invites', { name: sender?.name || t('friend') }),
    body: message || t('sharedRequest', { description: description || t('helpNeeded') }),
    url: '/messages',
  }),
}
