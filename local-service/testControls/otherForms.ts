/*
 * Rewrites the service's successful JSON replies, while a switch is on, into the shapes and
 * spellings of other servers. A table gives the steps for an endpoint, and its keys are turned
 * into path patterns once, when the module loads. Before a reply goes out, the hook takes the
 * first pattern that fits and passes the parsed reply through the steps, one into the next. Live
 * events obey the same switch and go out under their second name if they have one.
 */
import { asRecord, parseJson } from '../../src/lib/unknown'
import { secondNameOf } from '../../src/server/live/events'
import type { Service } from '../service'
import { pathPattern } from './faults'
import {
  asText,
  bare,
  eachRecord,
  inData,
  inside,
  renamed,
  without,
  withOddRow,
  wrapped,
  type Form,
  type Forms,
} from './forms'

/** The record that the reply holds, by itself. */
const only =
  (name: string): Form =>
  reply =>
    asRecord(reply)[name]

/**
 * The id moves and the rest of the reply is dropped: `{ chatId: 7, … }` becomes `{ success: true,
 * data: { id: 7 } }`.
 */
const newChat: Form = reply => ({ success: true, data: { id: asRecord(reply).chatId } })

/**
 * `without` looks at the outermost fields alone, so a `success` deeper in the reply stays.
 */
const withoutSuccess = without('success')
const since = renamed({ created_at: 'createdAt' })
/**
 * Numbers turn into text at any depth, such as `total: 12` into `'12'`; null or a missing field
 * stays as it is.
 */
const pages = asText('total', 'page', 'pages')
const anchorPlace = asText('lat', 'lon', 'accuracy', 'observations', 'count')
/** It has been done, and nothing more is said of the account. */
const savedAccount: Form = () => ({ success: true, admin: true })

const messages = renamed({ created_at: 'createdAt', sender_id: 'senderId' })
const files = renamed({ voice_url: 'voiceUrl', image_url: 'imageUrl', document_name: 'documentName' })
/**
 * Renaming visits records at every depth, so a field `data` inside a message would become
 * `messages` too.
 */
const inMessages = renamed({ data: 'messages' })

/** What is pinned in a room stands beside it. */
const pinnedBeside: Form = reply => {
  // Three levels are taken apart in turn, the reply, its `data` and the `chat` in there, so that
  // whatever isn't named here is carried over at its own level.
  const { data, ...rest } = asRecord(reply)
  const { chat, ...page } = asRecord(data)
  const { pinnedMessageId, pinnedMessage, ...room } = asRecord(chat)
  // `chat: { id: 3, pinnedMessageId: 9 }` becomes `chat: { id: 3 }, pinnedMessageId: 9` within
  // `data`. A pinned field that was missing is undefined here, and JSON leaves it out again.
  return { ...rest, data: { ...page, chat: room, pinnedMessageId, pinnedMessage } }
}

/** Only words for people tell that it is saved. */
const savedMessage: Form = () => ({ success: true, message: 'Сообщение изменено' })

/** Nothing but the helpers themselves. */
const onlyHelpers: Form = reply =>
  (asRecord(reply).favorites as unknown[]).map(favourite => asRecord(favourite).helper)

const place = renamed({ latitude: 'lat', longitude: 'lon', images: 'Images' })
/**
 * Most names go from underscores to capitals, but `helpRequest` goes the other way. Names are
 * compared whole and replaced once, so `help_request_id` isn't touched by the entry for
 * `helpRequest`.
 */
const ownSpelling = renamed({
  created_at: 'createdAt',
  helper_id: 'helperId',
  help_request_id: 'helpRequestId',
  helpRequest: 'help_request',
  responses_count: 'responsesCount',
  user_id: 'userId',
})
/** Only the record of the helper tells whose offer it is. */
const withoutHelperId = eachRecord(({ helper_id: _, ...offer }) => offer)

/**
 * The order of keys counts, since the first match wins: `GET /help-requests/my` and `GET
 * /map-events/my` must stand before the same paths with `*`, which fit them as well. The order of
 * steps counts too. `GET /smart/favorites` takes the helpers out first and then adds the odd row;
 * the other way round that row, having no `helper`, would be lost as an undefined entry.
 */
const forms: Forms = {
  'GET /auth/me': [bare, only('user')],
  'POST /auth/refresh': [bare],
  'POST /auth/logout': [inside],
  'POST /auth/verify-email': [inside],
  'GET /notifications': [renamed({ created_at: 'createdAt' })],
  'GET /articles/published': [inside],
  'POST /chats': [newChat],
  'POST /users/*/chat': [without('success', 'otherUser')],
  'GET /assistant/status': [inside],
  'PUT /assistant/preferences': [wrapped],
  'DELETE /assistant/preferences': [wrapped],
  'POST /assistant/voice/session': [wrapped],

  'GET /admin/users': [since, asText('rating')],
  'GET /admin/requests': [since, asText('amount', 'latitude', 'longitude')],
  'GET /admin/chats': [pages],
  'GET /admin/chats/*/messages': [pages],
  'GET /admin/logs/*': [asText('limit', 'offset', 'total')],
  'GET /support/admin/tickets': [asText('page', 'limit', 'total', 'totalPages', 'admin_unread_count')],
  'GET /articles': [withOddRow, without('total')],
  'POST /upload/article-image': [withoutSuccess],
  'POST /admin/admins': [savedAccount],
  'PUT /admin/admins/*': [savedAccount],
  'GET /admin/mcp/requests/*': [withoutSuccess],
  'POST /admin/mcp/requests/*/decision': [withoutSuccess],
  'GET /admin/max/messages': [withoutSuccess],
  'GET /wifi-fingerprint/map': [anchorPlace],
  'GET /cell-fingerprint/map': [anchorPlace],
  'GET /admin/users/online': [without('total', 'limit', 'truncated')],
  'GET /diagnostics/status': [asText('uptime')],

  'GET /chats/help-request/*': [bare, without('participants')],
  'GET /calls/ice-servers': [inData('iceServers')],
  'POST /calls/initiate': [inData('iceServers')],
  'POST /calls/*/accept': [inData('iceServers')],
  'GET /calls/active': [wrapped],

  'GET /chats/my': [bare, asText('unread_count')],
  'GET /chats/direct': [bare, files, asText('unread_count')],
  'GET /global-chats/my-chats': [bare],
  'GET /chats/unread-count': [bare],
  'GET /chats/forward-targets': [bare],
  'GET /chats/*/messages': [without('success', 'hasMore', 'nextCursor'), messages, inMessages],
  'GET /chats/*/search': [messages, inMessages],
  'GET /chats/*/messages/*/context': [bare, messages],
  'PUT /chats/messages/*': [savedMessage],
  'POST /chats/messages/*/reaction': [wrapped],
  'PUT /chats/*/pinned-message': [wrapped],
  'GET /city-chats/*/messages': [pinnedBeside],

  'GET /friends': [withOddRow, bare],
  'GET /friends/requests/pending': [withOddRow, without('success', 'count')],
  'GET /friends/search': [withOddRow, without('success')],
  'GET /friends/blocked': [withOddRow, bare],
  'GET /friends/*/stats': [bare],
  'POST /friends/request': [without('data')],
  'PUT /friends/*/group': [without('success')],
  'DELETE /friends/*': [inside],
  'POST /friends/*/block': [without('success')],
  'POST /friends/*/unblock': [without('success')],

  'PATCH /auth/profile': [asText('help_radius_km'), inside],
  'POST /auth/resend-verification': [wrapped],
  'POST /upload/image': [wrapped],

  'GET /calls/history': [asText('conversation_duration_seconds'), renamed({ calls: 'data' })],
  'GET /payments': [asText('amount'), bare],
  'POST /payments/recalc-stats': [asText('total_earned', 'total_spent')],
  'GET /smart/favorites': [onlyHelpers, withOddRow],
  'GET /map-events/my': [withOddRow, wrapped],
  'DELETE /map-events/*': [inside],

  'GET /support/categories': [bare],
  'POST /support/tickets': [without('data')],
  'POST /support/tickets/*/messages': [without('data', 'ticket', 'replayed')],

  'GET /help-requests': [place, inside],
  'GET /help-requests/my': [ownSpelling, bare, withOddRow],
  'GET /help-requests/*': [place, wrapped],
  'GET /requests/*/responses': [withoutHelperId, asText('distance_km', 'eta_minutes', 'proposed_amount')],
  'GET /responses/my': [ownSpelling],
  'POST /responses/*/accept': [without('success')],
  'GET /ratings/help-request/*/status': [bare],
  'GET /payments/help-request/*': [bare],
  'POST /payments/sbp/create': [bare],

  'GET /users/available-helpers': [wrapped],
  'GET /map-events': [wrapped],
  'GET /map-events/*': [wrapped],
  'GET /map-events/*/comments': [wrapped],
  'POST /map-events/*/vote': [wrapped],

  'GET /smart/price-calculator': [asText('recommended_price', 'min_price', 'max_price'), inside],
  'GET /smart/leaderboard': [asText('xp', 'rating'), inside],
  'POST /smart/progress/reconcile': [asText('xp', 'rating'), inside],

  'GET /dashboard-blocks/active': [inside],
  'GET /stats/public': [inside],
  'GET /stats/user': [inside],
  'GET /users/all': [inside],
  'GET /users/online-helpers': [inside],
}

const endpoints = Object.entries(forms).map(([endpoint, steps]) => {
  // `'GET /chats/my'` gives `GET` and `/chats/my`, so a key needs exactly one space between the
  // two.
  const [method, path = ''] = endpoint.split(' ')
  return { method, path: pathPattern(`/api/v1${path}`), steps }
})

/** Lets the service answer, while asked to, as other servers do that the client has to get along with, too. */
export function answerInOtherForms({ app, live }: Service) {
  let isOn = false

  // The former function is kept before it is replaced, or the new one would call itself without
  // end. It is called without `live` as its `this`.
  const { to } = live
  // The switch is read at each call. While it is off, or when an event has no second name, the
  // event keeps its own.
  live.to = (userId, event, payload) => to(userId, (isOn && secondNameOf(event)) || event, payload)

  app.addHook('onSend', async ({ method, url }, reply, payload) => {
    // Streams and buffers pass untouched, and so do redirects and errors: a status of 299 is still
    // rewritten, 300 isn't.
    if (!isOn || typeof payload !== 'string' || reply.statusCode >= 300) return payload
    // The query is cut off first, because the patterns end with the path and `?page=2` would keep
    // them from matching.
    const endpoint = endpoints.find(one => one.method === method && one.path.test(url.split('?')[0]!))
    if (!endpoint) return payload
    // A length set earlier counts the old text. Without the header Fastify counts the new one.
    reply.removeHeader('Content-Length')
    // For `GET /auth/me`, `{ data: { user: { id: 1 } } }` becomes `{ user: { id: 1 } }` and then
    // `{ id: 1 }`.
    return JSON.stringify(endpoint.steps.reduce<unknown>((said, form) => form(said), parseJson(payload)))
  })

  // The caller gets this switch; it affects replies and events sent from then on, and `void` keeps
  // the assigned value from being returned.
  return (wanted: boolean) => void (isOn = wanted)
}
