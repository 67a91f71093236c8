import * as v from 'valibot'
import { addComplaint, Grievance } from '../admin/people/complaints'
import type { RequestConfig } from '../config'
import { latitude, longitude, rows } from '../fields'
import { areFriends, isBlocked } from '../friends/friendships'
import { allow, find, invalid, Refusal } from '../refusal'
import { check } from '../routes'
import type { Service } from '../service'
import type { HelpRequest, State, User } from '../state'
import { distanceKm } from '../town/distance'
import { checkFile, keepFile, pictures } from '../uploads'
import {
  change,
  findRequestFor,
  isShownTo,
  newestFirst,
  newRequest,
  requestRecord,
  takesPart,
} from './records'

export const description = v.pipe(
  v.string(),
  v.trim(),
  v.minLength(10, 'Опишите проблему: не меньше 10 символов'),
  v.maxLength(500, 'Описание длиннее 500 символов'),
)
const Wish = v.object({
  problem_type: v.string(),
  description,
  amount: v.number(),
  address: v.nullish(v.pipe(v.string(), v.maxLength(1000, 'Адрес длиннее 1000 символов')), null),
  latitude,
  longitude,
})

const List = v.object({ status: v.optional(v.string()), limit: v.optional(rows) })

const Invitation = v.object({ friendIds: v.array(v.string()), message: v.nullish(v.string(), null) })

const mostPhotos = 5
const day = 24 * 60 * 60 * 1000

/** Asking for help: the rules of a new request, what everybody can read of it, and asking friends. */
export function requests({ route, open, state, live, notify }: Service) {
  open('GET', '/app/request-config', () => {
    const { minAmount, maxAmount, maxRequestsPerDay, requestsPaused, capabilities } = state.config
    const problemTypes = openTypes(state.config).map(({ value, label, icon }) => ({ value, label, icon }))
    return { data: { minAmount, maxAmount, maxRequestsPerDay, requestsPaused, problemTypes, capabilities } }
  })

  route('POST', '/help-requests', ({ user, input }) => {
    const wish = checkWish(state, user, input)

    const request = newRequest({ ...wish, user_id: user.id })
    state.requests.set(request.id, request)

    const others = [...state.users.values()].filter(
      other => other !== user && !isBlocked(state, user.id, other.id),
    )
    const ids = others.map(({ id }) => id)
    live.toMany(ids, 'helpRequest:created', { helpRequest: requestRecord(state, request) })
    for (const helper of others) {
      if (!helper.is_available_to_help || !covers(helper, request)) continue
      const { id: helpRequestId, problem_type, description } = request
      live.to(helper.id, 'helpRequest:new', { helpRequestId, problem_type, description })
      notify(helper.id, 'help_request_new', { sender: user, request })
    }
    return { data: requestRecord(state, request, user.id) }
  })

  route('GET', '/help-requests', List, ({ user, input }) => {
    const { status, limit } = input
    const found = newestFirst(state.requests.values()).filter(
      request => (!status || request.status === status) && isShownTo(state, user, request),
    )
    const data = found.slice(0, limit).map(request => requestRecord(state, request, user.id))
    return { count: data.length, data }
  })

  route('GET', '/help-requests/my', ({ user }) => {
    const mine = newestFirst(state.requests.values()).filter(request => request.user_id === user.id)
    return { data: mine.map(request => requestRecord(state, request, user.id)) }
  })

  route('GET', '/help-requests/:id', ({ user, params }) => ({
    data: requestRecord(state, findRequestFor(state, user, params.id), user.id),
  }))

  route('POST', '/upload/requests/:id/images', ({ user, params, files }) => {
    const request = find(state.requests, params.id)
    allow({ who: user.id === request.user_id })
    const photos = files.filter(file => file.field === 'images')
    if (photos.length === 0) throw invalid('Добавьте фотографии')
    if (request.images.length + photos.length > mostPhotos)
      throw invalid('К заявке можно добавить 5 фотографий')
    for (const photo of photos) checkFile(photo, pictures)

    const added = photos.map(({ type, bytes }) => {
      const url = keepFile(state, { type, bytes })
      return { url, thumbnail_url: url }
    })
    change(request, { images: [...request.images, ...added] })
    return { images: added }
  })

  route('POST', '/help-requests/:id/share', Invitation, ({ user, params, input }) => {
    const request = findRequestFor(state, user, params.id)
    allow({
      who: request.status === 'active' || takesPart(user, request),
      when: request.status !== 'completed' && request.status !== 'cancelled',
    })
    const friends = [...new Set(input.friendIds)].filter(id => areFriends(state, user.id, id))
    if (friends.length === 0) throw invalid('Выберите друзей, которых хотите пригласить')

    for (const id of friends) {
      live.to(id, 'request:shared', {
        helpRequestId: request.id,
        problemType: request.problem_type,
        description: request.description,
        message: input.message,
        sender: { id: user.id, name: user.full_name },
      })
      notify(id, 'request_shared', { sender: user, request })
    }
    return { notifiedCount: friends.length }
  })

  route('POST', '/reports', Grievance, ({ user, input }) => {
    find(state.users, input.reported_user_id)
    addComplaint(state, user.id, input)
  })
}

/** What somebody may ask for, or the first reason why they may not ask now. */
function checkWish(state: State, user: User, sent: Record<string, unknown>) {
  const { config } = state
  if (config.requestsPaused) {
    throw new Refusal(403, 'NEW_REQUESTS_PAUSED', 'Новые заявки временно не принимаются')
  }
  if (!user.phone_verified) {
    throw new Refusal(403, 'PHONE_NOT_VERIFIED', 'Подтвердите номер телефона, чтобы создать заявку')
  }
  if (!openTypes(config).some(type => type.value === sent.problem_type)) {
    throw invalid('Этот тип проблемы сейчас недоступен', 'PROBLEM_TYPE_DISABLED')
  }
  checkAmount(config, sent.amount)
  const wish = check(Wish, sent)
  const earlier = [...state.requests.values()].filter(request => request.user_id === user.id)
  if (earlier.some(request => request.status === 'active')) {
    throw new Refusal(409, 'ACTIVE_REQUEST_EXISTS', 'У вас уже есть активная заявка')
  }
  const today = earlier.filter(request => Date.parse(request.created_at) > Date.now() - day)
  if (today.length >= config.maxRequestsPerDay) {
    throw new Refusal(429, 'DAILY_REQUEST_LIMIT', 'Достигнут дневной лимит заявок')
  }
  return wish
}

const openTypes = ({ problemTypes }: RequestConfig) => problemTypes.filter(({ enabled }) => enabled)

/** Refuses a sum that no request may offer, or one with parts of a kopeck. */
export function checkAmount({ minAmount, maxAmount }: RequestConfig, amount: unknown) {
  const isMoney = typeof amount === 'number' && Number(amount.toFixed(2)) === amount
  if (isMoney && amount >= minAmount && amount <= maxAmount) return
  throw invalid(`Сумма должна быть от ${minAmount} до ${maxAmount} ₽`, 'AMOUNT_OUT_OF_RANGE')
}

/** Whether a helper takes requests from this place; one whose position is unknown may be near. */
const covers = ({ hidden: { position }, help_radius_km }: User, place: HelpRequest) =>
  !position || distanceKm(position, place) <= help_radius_km
