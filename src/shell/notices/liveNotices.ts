import { helpRequestIdOf, type ServiceEvent } from '@/server/live/events'
import type { Acceptance, NewResponse } from './responseNotices'

interface Person {
  full_name?: string
  name?: string
  avatar_url?: string | null
}

/** What an event may bring. The same thing has several names, and any of it may be missing. */
export interface LiveEvent {
  helpRequest?: { problem_type?: string }
  response?: { helper?: Person }
  helper?: Person
  helperName?: string
  sender?: Person
  friend?: Person
  problemType?: string
  description?: string
  message?: string
  eta_minutes?: number | null
  distance_km?: number | null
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

function estimate({ eta_minutes, distance_km }: LiveEvent, about: string, unknown: string) {
  if (!eta_minutes || eta_minutes < 0) return unknown
  return `${about} ${eta_minutes} мин (${(distance_km ?? 0).toFixed(1)} км)`
}

function newResponse(told: LiveEvent): Notice {
  const { response, helper, helperName } = told
  const name = response?.helper?.full_name || helperName || helper?.full_name
  return {
    title: '👋 Новый отклик!',
    body: `${name || 'Кто-то'} готов помочь вам!`,
    url: '/my-requests',
    newResponse: {
      requestId: helpRequestIdOf(told),
      helperName: name,
      helperAvatar: response?.helper?.avatar_url || helper?.avatar_url,
    },
  }
}

function responseAccepted(told: LiveEvent): Notice {
  const { helpRequest, problemType } = told
  return {
    sound: 'success',
    title: '✅ Ваш отклик принят!',
    body: 'Водитель выбрал вас! Перейдите в чат.',
    url: chatUrl(told, '/my-responses'),
    acceptance: { requestId: helpRequestIdOf(told), problemType: helpRequest?.problem_type || problemType },
  }
}

/** What people are told about each event, whatever screen they are on. */
export const liveNotices: Partial<Record<ServiceEvent, (told: LiveEvent) => Notice>> = {
  'helpRequest:new': ({ description }) => ({
    forHelpers: true,
    title: '🆘 Новая заявка рядом!',
    body: description || 'Кто-то просит помощь',
    url: '/map',
  }),

  'response:new': newResponse,
  new_response: newResponse,
  'response:accepted': responseAccepted,
  response_accepted: responseAccepted,

  request_accepted(told) {
    const helperName = told.response?.helper?.full_name
    return {
      sound: 'success',
      title: '✅ Отклик принят!',
      body: `${helperName || 'Помощник'} теперь ваш помощник`,
      url: chatUrl(told, '/my-requests'),
      acceptance: { requestId: helpRequestIdOf(told), helperName, isRequesterView: true },
    }
  },
  'helpRequest:accepted': told => ({
    ...ride(told, '✅ Помощь найдена!', `${told.helperName || 'Помощник'} уже едет к вам!`),
    acceptance: { requestId: helpRequestIdOf(told), helperName: told.helperName, isRequesterView: true },
  }),

  'helper:en_route': told =>
    ride(told, '🚗 Помощник выехал!', estimate(told, 'Будет примерно через', 'Уже в пути!')),
  'helper:arriving': told =>
    ride(told, '🚗 Помощник почти у вас!', estimate(told, 'Осталось около', 'Уже совсем рядом!')),
  'helper:arrived': told =>
    ride(told, '✅ Помощник на месте!', `${told.helperName || 'Помощник'} прибыл к вам`),

  friend_request_nearby: ({ message }) => ({
    forHelpers: true,
    title: '👥 Ваш друг создал заявку!',
    body: message || 'Друг просит помощь рядом',
    url: '/map',
  }),
  friend_request_received: ({ sender }) => ({
    title: '👥 Заявка в друзья',
    body: `${sender?.full_name || 'Пользователь'} хочет добавить вас в друзья`,
    url: '/profile',
  }),
  friend_request_accepted: ({ friend }) => ({
    title: '👋 Вы теперь друзья!',
    body: `${friend?.full_name || 'Пользователь'} принял вашу заявку в друзья`,
    url: '/profile',
  }),
  'request:shared': ({ sender, message, description }) => ({
    title: `👥 ${sender?.name || 'Друг'} приглашает помочь!`,
    body: message || `Заявка: ${description || 'Нужна помощь'}`,
    url: '/messages',
  }),
}
