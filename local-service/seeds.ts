/*
 * Fills an empty state with people who know, help and rate each other, so that the service has
 * something to show and tests have known data. Users are stored first, because later steps look
 * them up by the ids that idOf derives from their keys and take it that they are there. Small
 * helpers build each record with the same constructors that the areas export, then put a time in
 * the past over the one it was given. Some helpers hand back the stored object itself, and their
 * callers finish it in place. Read notifications are planted by a function of their own, which
 * plant does not call.
 */
import { randomUUID } from 'node:crypto'
import {
  newNotification,
  notificationTypes,
  type Notification,
  type NotificationType,
} from './accounts/notify'
import { addAdmin } from './admin/access/administrator'
import { plantArticles } from './admin/articles/article'
import { plantPublications } from './admin/articles/demoPublications'
import { plantTopics } from './admin/articles/topic'
import { demoBlocks, plantBlocks } from './admin/blocks'
import { plantChannels } from './admin/channels/channel'
import { plantInstagram } from './admin/channels/deliveries'
import { plantMaxMessages } from './admin/channels/max'
import { plantMcp } from './admin/mcp/demo'
import { plantComplaints } from './admin/people/complaints'
import { plantAnchors } from './admin/system/anchors'
import { plantBackups } from './admin/system/backups'
import { plantErrors } from './admin/system/errorLog'
import { plantLedger } from './admin/system/ledger'
import { plantServerLog } from './admin/system/serverLog'
import { plantWorkJournal } from './admin/system/workJournal'
import { plantCases } from './assistant/cases/demo'
import { plantAssistant } from './assistant/demo'
import { plantCall } from './calls/demo'
import { plantChats } from './chat/demo'
import { plantGroups } from './chat/demoGroups'
import { ago, days, demoUser, hours, idOf, keys, positionOf, type PersonKey } from './demo'
import { newFriendship } from './friends/friendships'
import { demoStations } from './map/fuelStations'
import { newMapEvent, type Report } from './map/mapEvent'
import { plantTickets } from './profile/demoTickets'
import { addPoints, referralPoints } from './profile/premium'
import { newRequest, newResponse } from './requests/records'
import type { HelpRequest, HelpResponse, State } from './state'
import { labelOf, place, type Place } from './town/places'

/**
 * "accounts" holds people, friendships and administrators; "demo" adds requests, favourites, notifications, articles,
 * chats, calls, tickets, cases, talks with the assistant, access of agents, phones that get push messages, what is on the
 * map and all that the administration looks after.
 */
export type Seed = 'accounts' | 'demo'

/**
 * Each administrator in the list of admins below gets this one password.
 */
const adminPassword = 'Kivrel-admin-2026'

/** Puts the demo data into an empty state. All times count from now. */
export function plant(state: State, seed: Seed) {
  // Must stay the first step: the points, the campaign, the requests and the notifications read
  // users back without checking that they exist.
  for (const key of keys) state.users.set(idOf(key), demoUser(key))
  plantFriendships(state)
  plantPoints(state)
  plantCampaign(state)
  plantAdmins(state)
  plantChannels(state)
  // The smaller seed ends here, so points, the campaign and channels are part of both seeds.
  if (seed === 'accounts') return
  plantOpenRequest(state)
  // Kept because the chats and the complaints further down are planted with the id of this
  // request, which is made anew each time.
  const finished = plantFinishedRequest(state)
  plantReviews(state)
  const favourite = { id: randomUUID(), user_id: idOf('anna'), helper_id: idOf('igor') }
  state.favourites.push({ ...favourite, note: 'Быстро приехал, есть провода' })
  // Belongs to the friendship that Sergey asks for in plantFriendships, hence the same age of one
  // day.
  addNotification(state, 'anna', 'friend_request', 'sergey', 1 * days, { user_id: idOf('sergey') })
  plantAdminMessage(state)
  plantMapEvents(state)
  state.fuelStations = demoStations
  plantArticles(state)
  plantPublications(state)
  plantInstagram(state)
  plantTopics(state)
  plantMaxMessages(state)
  plantBlocks(state, demoBlocks)
  plantChats(state, finished.id)
  plantGroups(state)
  plantCall(state, ['olga', 'igor'], 4 * days, { call_type: 'audio', seconds: 9 })
  plantTickets(state)
  plantCases(state)
  plantAssistant(state)
  plantPushInstallations(state)
  plantMcp(state)
  plantComplaints(state, finished.id)
  plantAnchors(state)
  plantLedger(state)
  plantErrors(state)
  plantServerLog(state)
  plantWorkJournal(state)
  plantBackups(state)
}

/**
 * Anna gets two friends and one open request. Ages are minutes before now, so a smaller number is
 * a later moment.
 */
function plantFriendships(state: State) {
  // Returns the very object that is in the map, so that befriend can still change it after it was
  // stored.
  const ask = (from: PersonKey, to: PersonKey, message: string | null, minutesAgo: number) => {
    const friendship = { ...newFriendship(idOf(from), idOf(to), message), created_at: ago(minutesAgo) }
    state.friendships.set(friendship.id, friendship)
    return friendship
  }
  // Accepted one minute after it was asked for. Object.assign gives back its first argument, the
  // stored friendship, and so the groups set on the result below land in the state too.
  const befriend = (from: PersonKey, to: PersonKey, minutesAgo: number) =>
    Object.assign(ask(from, to, null, minutesAgo), { status: 'accepted', accepted_at: ago(minutesAgo - 1) })

  // Groups are kept by the id of the person who sorts, so Anna's name for a group goes under her
  // own id, whether she asked, as with Igor, or was asked, as with Olga.
  befriend('anna', 'igor', 60 * days).groups[idOf('anna')] = 'Клуб'
  befriend('olga', 'anna', 45 * days).groups[idOf('anna')] = 'Друзья'
  // Nobody accepts this one: it keeps the status that newFriendship gave it.
  ask('sergey', 'anna', 'Ездим одной дорогой, давайте дружить!', 1 * days)
}

/** Anna has invited two, of whom one has helped already. */
function plantPoints(state: State) {
  // Both are marked as invited, but only Sergey brings Anna points below.
  for (const key of ['sergey', 'pavel'] as const) state.users.get(idOf(key))!.hidden.invited_by = idOf('anna')
  const from = (type: string, amount: number, minutesAgo: number, invited: PersonKey | null) => {
    const reference = invited && { referenceType: 'user', referenceId: idOf(invited) }
    // Spreading null adds nothing, so the bonus keeps both references null. For the referral, the
    // spread comes last and puts 'user' and Sergey's id over them.
    const entry = { type, amount, referenceType: null, referenceId: null, ...reference }
    addPoints(state, idOf('anna'), entry, ago(minutesAgo))
  }
  from('bonus', 700, 90 * days, null)
  from('referral', referralPoints, 40 * days, 'sergey')
}

/** An advertisement has led two of them here. */
function plantCampaign(state: State) {
  const campaign = { source: 'yandex', medium: 'cpc', campaign: 'winter-help' }
  // Both users hold the same campaign object, not a copy each.
  for (const key of ['sergey', 'pavel'] as const) state.users.get(idOf(key))!.hidden.campaign = campaign
}

/** The administrators; their order gives their ids. */
const admins = [
  { username: 'admin', full_name: 'Администратор', role: 'super_admin', code: null },
  { username: 'vera', full_name: 'Вера Лаптева', role: 'super_admin', code: '123456' },
  { username: 'kirill', full_name: 'Кирилл Белов', role: 'admin', code: null },
  { username: 'nina', full_name: 'Нина Орлова', role: 'moderator', code: null },
] as const

/**
 * The code is taken out before the rest goes to addAdmin, and set on the account that comes back.
 * Only Vera gets one. With null and no authenticator, hasSecondFactor is false, and stepUp refuses
 * even a confirmed step with TWO_FACTOR_REQUIRED.
 */
function plantAdmins(state: State) {
  for (const { code, ...admin } of admins) {
    const email = `${admin.username}@kivrel.example`
    addAdmin(state, { ...admin, email }, adminPassword).two_factor_code = code
  }
}

/**
 * What differs from one planted request to the next in content; owner, place and age are given
 * apart from it.
 */
type Wish = Pick<HelpRequest, 'problem_type' | 'amount' | 'description'>

/**
 * The place is used twice, for the coordinates and for the address, so the two agree. Both times
 * are put over those of newRequest. The stored object is returned, and changing it changes the
 * state.
 */
function addRequest(state: State, owner: PersonKey, at: Place, minutesAgo: number, wish: Wish) {
  const request = {
    ...newRequest({ ...wish, ...positionOf(at), user_id: idOf(owner), address: labelOf(at) }),
    created_at: ago(minutesAgo),
    updated_at: ago(minutesAgo),
  }
  state.requests.set(request.id, request)
  return request
}

/**
 * Only the message has to be given; any other field of a response may be set to show it in a later
 * stage.
 */
type Offer = Partial<HelpResponse> & Pick<HelpResponse, 'message'>

/**
 * The offer is spread twice. First it goes to newResponse, where Igor's 900 replaces the null that
 * stands for no proposed amount. Then it is spread last over the finished response, so that a
 * status such as 'rejected' and its reason win over what newResponse has set.
 */
function addResponse(
  state: State,
  request: HelpRequest,
  helper: PersonKey,
  minutesAgo: number,
  offer: Offer,
) {
  const response = {
    ...newResponse(request, state.users.get(idOf(helper))!, { proposed_amount: null, ...offer }),
    created_at: ago(minutesAgo),
    ...offer,
  }
  state.responses.set(response.id, response)
}

/** Olga still waits for help. Her responses are in all states that they can have before she accepts one. */
function plantOpenRequest(state: State) {
  // Asked 120 minutes ago; the responses follow 10, 20, 25 and 100 minutes later. An age above 120
  // would put a response before its request.
  const request = addRequest(state, 'olga', place(4), 2 * hours, {
    problem_type: 'battery',
    amount: 700,
    description: 'Машина не заводится, сел аккумулятор. Нужно прикурить, проводов у меня нет.',
  })
  addResponse(state, request, 'anna', 110, {
    message: 'Живу рядом, сейчас посмотрю, есть ли провода.',
    status: 'cancelled',
  })
  addResponse(state, request, 'sergey', 100, {
    message: 'Еду с другого конца города.',
    status: 'rejected',
    rejection_reason: 'Спасибо, нашёлся помощник ближе.',
  })
  // No status is given here or for Igor, so both responses stay as newResponse makes them.
  addResponse(state, request, 'dmitry', 95, { message: 'Могу подъехать после работы, помогу завести.' })
  addResponse(state, request, 'igor', 20, {
    message: 'Буду через 10 минут, провода и бустер с собой.',
    proposed_amount: 900,
  })
  // Only the two responses that were neither cancelled nor rejected have notifications, with the
  // same ages of 95 and 20 minutes. The id in the data ties them to the request.
  const about = { help_request_id: request.id }
  addNotification(state, 'olga', 'help_request_response', 'dmitry', 95, about)
  addNotification(state, 'olga', 'help_request_response', 'igor', 20, about)
}

/** Igor has helped Anna and rated her; she can still rate and pay. */
function plantFinishedRequest(state: State) {
  // An age, not a date, so subtracting from it moves towards now: begun - 5 is five minutes after
  // the request, and begun - 10 is ten minutes after it.
  const begun = 3 * days
  const [anna, igor] = [state.users.get(idOf('anna'))!, state.users.get(idOf('igor'))!]
  const request = addRequest(state, 'anna', place(3), begun, {
    problem_type: 'tire',
    amount: 800,
    description: 'Пробила колесо, запаска есть, не могу открутить гайки.',
  })
  // Accepting is written down twice, as the status here and as helper_id on the request below. The
  // two have to name the same helper.
  addResponse(state, request, 'igor', begun - 5, {
    message: 'Еду, баллонный ключ с собой.',
    status: 'accepted',
  })
  // Changes the stored request in place, which also replaces the updated_at that addRequest has
  // set: the last change came one hour after the start.
  Object.assign(request, {
    status: 'completed',
    agreed_amount: 800,
    helper_id: igor.id,
    en_route_started_at: ago(begun - 10),
    notified_helper_arrived: true,
    helper_marked_done: true,
    updated_at: ago(begun - 1 * hours),
  })

  // Only Igor's rating of Anna is planted; there is none from her for this request.
  const rating = { id: randomUUID(), help_request_id: request.id, rater_id: igor.id, rated_user_id: anna.id }
  state.ratings.set(rating.id, { ...rating, rating: 5, comment: null, created_at: ago(begun - 2 * hours) })
  // Putting a rating into the map doesn't touch the person rated, so Anna's figures are set by
  // hand and must agree with it: one rating with 5 stars gives a mean of 5.
  anna.rating = 5
  Object.assign(anna.hidden, { ratings: 1, stars: 5 })
  return request
}

/** What others say of Igor; his mean counts them already. */
function plantReviews(state: State) {
  const review = (rater: PersonKey, minutesAgo: number, rating: number, comment: string | null) => {
    // Each review names a random request id, so it leads to no request in the state.
    const about = { help_request_id: randomUUID(), rater_id: idOf(rater), rated_user_id: idOf('igor') }
    const id = randomUUID()
    state.ratings.set(id, { id, ...about, rating, comment, created_at: ago(minutesAgo) })
  }
  review('olga', 1 * days, 5, 'Завёл с первого раза.')
  review('sergey', 6 * days, 4, null)
  review('dmitry', 23 * days, 5, 'Приехал в дождь через десять минут.\nПровода свои, от денег отказался.')
  review('pavel', 61 * days, 5, null)
}

/**
 * The owner receives the notification and the sender is the one it tells about. newNotification
 * makes the words from the type and the sender; only the time is replaced.
 */
function addNotification(
  state: State,
  owner: PersonKey,
  type: NotificationType,
  sender: PersonKey,
  minutesAgo: number,
  data: Notification['data'],
) {
  const about = { sender: state.users.get(idOf(sender))!, data }
  const notification = { ...newNotification(idOf(owner), type, about), created_at: ago(minutesAgo) }
  state.notifications.set(notification.id, notification)
}

/** A long text, which lists have to cope with. Anna has read it. */
function plantAdminMessage(state: State) {
  // This type gets its title and text from here and has no sender.
  const message = newNotification(idOf('anna'), 'admin_notification', {
    title: 'Готовимся к зиме',
    text:
      'Зимой заявок больше обычного, поэтому просим проверить машину заранее: аккумулятор, тормозную жидкость, ' +
      'щётки, резину. Положите в багажник провода, трос, фонарь и тёплые перчатки. Если едете помогать, напишите ' +
      'автору заявки, когда вас ждать, и не торопитесь: на мостах и у воды часто лёд. Если ждёте помощи, включите ' +
      'аварийные огни, поставьте знак и отойдите от проезжей части. Спасибо, что вы рядом!',
  })
  state.notifications.set(message.id, { ...message, is_read: true, created_at: ago(2 * days) })
}

/** Several pages of what Anna has read in the last ten days. */
export function plantReadNotifications(state: State) {
  // Needs Olga in the state already, so people have to be planted before this is called.
  const olga = state.users.get(idOf('olga'))!
  // One set of details serves whichever type comes up in the loop, so it carries what different
  // types may ask for: a sender, a reason, a rating, an amount and a text.
  const about = {
    sender: olga,
    data: { user_id: olga.id, caller_id: olga.id },
    reason: 'Уже не нужно',
    rating: 5,
    amount: 900,
    title: 'Новое в Kivrel',
    text: 'Подробности внутри',
  }
  for (let number = 1; number <= 45; number++) {
    // Goes round the types in order. Counting starts at 1, so the first type in the list comes up
    // only when the number is a multiple of the list's length.
    const type = notificationTypes[number % notificationTypes.length]!
    const notification = newNotification(idOf('anna'), type, about)
    // Spreads the 45 evenly, 5 hours and 20 minutes apart: number 1 is the newest, number 9 is two
    // days old and number 45 ten days.
    const created_at = ago((number / 45) * 10 * days)
    state.notifications.set(notification.id, { ...notification, is_read: true, created_at })
  }
}

/** What drivers have reported today and before. More people have voted than there are here. */
function plantMapEvents(state: State) {
  // Also counts the report for its reporter, so that the number on the person fits the events on
  // the map. Returns the event for the comments to refer to.
  function add(reporter: PersonKey, minutesAgo: number, event: Omit<Report, 'user_id'>) {
    const planted = newMapEvent({ ...event, user_id: idOf(reporter) }, ago(minutesAgo))
    state.mapEvents.set(planted.id, planted)
    state.users.get(idOf(reporter))!.events_reported_count += 1
    return planted
  }

  // Kept because both comments below belong to this event; at 12 and 8 minutes they are younger
  // than its 25.
  const accident = add('igor', 25, {
    event_type: 'accident',
    latitude: 54.7098,
    longitude: 20.5165,
    description: 'Две машины в правом ряду, объезд слева.',
    confirmations_count: 3,
  })
  add('dmitry', 5 * hours, {
    event_type: 'road_work',
    latitude: 54.7155,
    longitude: 20.493,
    description: 'Сужение до одной полосы.',
    confirmations_count: 12,
    reports_count: 1,
  })
  add('olga', 2 * days, {
    event_type: 'bad_road',
    latitude: 54.7011,
    longitude: 20.512,
    description: 'Глубокая яма у правого бордюра.',
    confirmations_count: 1,
  })
  // An event of a kind of its own brings its name and icon. It gives no description and no votes,
  // which are left to newMapEvent.
  add('sergey', 3 * hours, {
    event_type: 'custom',
    latitude: 54.7035,
    longitude: 20.529,
    custom_name: 'Кофе и шиномонтаж',
    custom_icon: '☕',
    custom_icon_type: 'emoji',
  })

  // Comments of all events share one list and find their event by event_id. They are added with
  // the older one first.
  const comment = (author: PersonKey, minutesAgo: number, message: string) =>
    state.eventComments.push({
      id: randomUUID(),
      event_id: accident.id,
      user_id: idOf(author),
      message,
      created_at: ago(minutesAgo),
    })
  comment('dmitry', 12, 'Уже разъезжаются.')
  comment('anna', 8, 'Стояла там десять минут.')
}

/** Phones that get push messages, and one that doesn't any more. */
function plantPushInstallations(state: State) {
  for (const key of ['anna', 'igor', 'olga', 'pavel'] as const) {
    // Pavel's is the one marked invalid. The credentials are random, while the keys in the map,
    // such as demo-anna, are the same each time.
    const installation = { user_id: idOf(key), push_credential: randomUUID(), invalid: key === 'pavel' }
    state.pushInstallations.set(`demo-${key}`, installation)
  }
}
