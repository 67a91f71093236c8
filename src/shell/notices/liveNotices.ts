import type { Acceptance, NewResponse } from './responseNotices'

type Id = string | number

interface Person {
  full_name?: string
  name?: string
  avatar_url?: string | null
}

/** What an event may bring. The same thing has several names, and any of it may be missing. */
export interface LiveEvent {
  helpRequestId?: Id
  requestId?: Id
  request_id?: Id
  helpRequest?: { id?: Id; problem_type?: string }
  chat?: { help_request_id?: Id }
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

const textOf = (id: Id | undefined) => (id ? String(id) : undefined)
const rideOf = ({ helpRequestId, request_id }: LiveEvent) => textOf(helpRequestId || request_id)
const chatUrl = (requestId: string | undefined, otherwise: string) =>
  requestId ? `/chat/${requestId}` : otherwise

/** How the ride to the requester goes on. */
const ride = (told: LiveEvent, title: string, body: string): Notice => ({
  sound: 'success',
  title,
  body,
  url: chatUrl(rideOf(told), '/my-requests'),
})

function estimate({ eta_minutes, distance_km }: LiveEvent, about: string, unknown: string) {
  if (!eta_minutes || eta_minutes < 0) return unknown
  return `${about} ${eta_minutes} мин (${(distance_km ?? 0).toFixed(1)} км)`
}

function newResponse({ response, helper, helperName, helpRequest, request_id }: LiveEvent): Notice {
  const name = response?.helper?.full_name || helperName || helper?.full_name
  return {
    title: '👋 Новый отклик!',
    body: `${name || 'Кто-то'} готов помочь вам!`,
    url: '/my-requests',
    newResponse: {
      requestId: textOf(helpRequest?.id || request_id),
      helperName: name,
      helperAvatar: response?.helper?.avatar_url || helper?.avatar_url,
    },
  }
}

function responseAccepted(told: LiveEvent): Notice {
  const { helpRequest, problemType } = told
  const requestId = textOf(helpRequest?.id || told.helpRequestId || told.requestId || told.request_id)
  return {
    sound: 'success',
    title: '✅ Ваш отклик принят!',
    body: 'Водитель выбрал вас! Перейдите в чат.',
    url: chatUrl(requestId, '/my-responses'),
    acceptance: { requestId, problemType: helpRequest?.problem_type || problemType },
  }
}

/** What people are told about each event, whatever screen they are on. */
export const liveNotices: Record<string, (told: LiveEvent) => Notice> = {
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

  request_accepted({ helpRequest, chat, response }) {
    const requestId = textOf(helpRequest?.id || chat?.help_request_id)
    const helperName = response?.helper?.full_name
    return {
      sound: 'success',
      title: '✅ Отклик принят!',
      body: `${helperName || 'Помощник'} теперь ваш помощник`,
      url: chatUrl(requestId, '/my-requests'),
      acceptance: { requestId, helperName, isRequesterView: true },
    }
  },
  'helpRequest:accepted': told => ({
    ...ride(told, '✅ Помощь найдена!', `${told.helperName || 'Помощник'} уже едет к вам!`),
    acceptance: { requestId: rideOf(told), helperName: told.helperName, isRequesterView: true },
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
