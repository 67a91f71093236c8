import type { Mail } from './accounts/letters'
import type { Notification, PushInstallation } from './accounts/notify'
import type { AdminAccount } from './admin/access/administrator'
import type { Article } from './admin/articles/article'
import { emptyEditorial } from './admin/articles/editorialRun'
import type { PublicationReview } from './admin/articles/reviews'
import type { Topic } from './admin/articles/topic'
import type { AdminTurn } from './admin/assistant'
import type { DashboardBlock } from './admin/blocks'
import type { Channel, ChannelSignIn } from './admin/channels/channel'
import { emptyInstagram } from './admin/channels/deliveries'
import { emptyMaxChannel } from './admin/channels/max'
import { emptyMcp } from './admin/mcp/records'
import type { Complaint } from './admin/people/complaints'
import type { Anchor } from './admin/system/anchors'
import type { Backup } from './admin/system/backups'
import type { LedgerPayment } from './admin/system/ledger'
import type { LogLine } from './admin/system/serverLog'
import type { JournalEntry } from './admin/system/workJournal'
import type { AssistanceCase, CasePhoto } from './assistant/cases/case'
import type { AssistantSettings } from './assistant/settings'
import type { AssistantTurn } from './assistant/turn'
import type { Call } from './calls/call'
import { emptyChats } from './chat/kept'
import { newConfig } from './config'
import type { Friendship } from './friends/friendships'
import type { FuelStation } from './map/fuelStations'
import type { EventComment, EventVote, MapEvent } from './map/mapEvent'
import type { PointsEntry, Redemption } from './profile/premium'
import type { OwnFields } from './profile/profile'
import type { Ticket, TicketMessage } from './profile/ticket'
import type { Way } from './town/ways'
import type { Upload } from './uploads'
import type { ErrorLogEntry } from '../src/admin/system/errors/errorReplies'
import type { PremiumTier } from '../src/profile/rewards/premiumRewards'
import type { RequestStatus, ResponseStatus } from '../src/requests/helpRequest'

/* People and what they do for each other. Every other record is described where it is made. */

export interface User extends OwnFields {
  id: string
  email: string
  avatar_url: string | null
  role: 'user'
  is_active: boolean
  referral_code: string
  created_at: string
  email_verified: boolean
  phone_verified: boolean
  telegram_verified: boolean
  telegram_username: string | null
  pending_email: string | null
  is_verified: boolean
  license_verified: boolean
  license_photo_url: string | null
  rating: number
  total_helps_given: number
  helper_level: HelperLevel
  helper_xp: number
  is_top_helper: boolean
  average_response_time: number | null
  events_reported_count: number
  total_earned: number
  total_spent: number
  /** As it was given or bought; what somebody has now, `premiumOf` tells. */
  premium_status: PremiumTier | null
  car_photo_url: string | null
  is_online: boolean
  last_seen: string | null
  /** Never leaves the service. */
  hidden: {
    password: string
    position: Position | null
    /** Where their phone says that they are, when it is known to lie. */
    reported_position: Position | null
    /** What speaks against the position that their phone has sent last. */
    warning_points: number
    ratings: number
    stars: number
    invited_by: string | null
    /** Which advertisement has led them here, as it was told when they registered. */
    campaign: Campaign
    /** Null: for good. */
    premium_expires_at: string | null
    /** The administrator who has given it, and when. */
    premium_granted_by: string | null
    premium_granted_at: string | null
    /** How much of what they told of radio anchors was rolled back, and whether others get no more of it. */
    anchors: { rolled_back: number; blocked: boolean }
  }
}

export interface Campaign {
  source: string | null
  medium: string | null
  campaign: string | null
}

export type HelperLevel = 'novice' | 'experienced' | 'master' | 'road_hero'

export interface Position {
  latitude: number
  longitude: number
  accuracy: number | null
  source: string | null
  speed: number | null
  heading: number | null
  altitude: number | null
  /** Milliseconds since 1970. */
  timestamp: number
}

export interface Session {
  /** Names the sign-in through all its refreshes. */
  sid: string
  user_id: string
  /** The one refresh token that still works. */
  refresh_jti: string
  ended: boolean
}

export interface HelpRequest {
  id: string
  user_id: string
  status: RequestStatus
  problem_type: string
  description: string
  amount: number
  agreed_amount: number | null
  address: string | null
  latitude: number
  longitude: number
  images: { url: string; thumbnail_url: string }[]
  created_at: string
  updated_at: string
  helper_id: string | null
  en_route: boolean
  en_route_started_at: string | null
  en_route_eta: number | null
  en_route_distance: number | null
  notified_helper_arrived: boolean
  helper_marked_done: boolean
  payment_completed: boolean
  cancellation_reason: string | null
  helper_last_lat: number | null
  helper_last_lon: number | null
  helper_location_updated: string | null
  helper_location_accuracy: number | null
  helper_location_verified: boolean
  helper_location_assurance: string | null
  helper_eta_minutes: number | null
  helper_distance_km: number | null
}

export interface HelpResponse {
  id: string
  help_request_id: string
  helper_id: string
  status: ResponseStatus
  created_at: string
  message: string
  proposed_amount: number | null
  distance_km: number | null
  eta_minutes: number | null
  helper_latitude: number | null
  helper_longitude: number | null
  rejection_reason: string | null
}

export interface Payment {
  id: string
  help_request_id: string
  amount: number
  payment_method: 'sbp'
  helper_phone: string | null
  receipt_url: string | null
  payer_confirmed: boolean
  receiver_confirmed: boolean
  status: 'pending' | 'completed'
  from_user_id: string
  to_user_id: string
  created_at: string
  confirmedAt: string | null
  /** What the bank calls the transfer, once an administrator has looked it up. */
  external_reference?: string
}

export interface Rating {
  id: string
  help_request_id: string
  rater_id: string
  rated_user_id: string
  rating: number
  comment: string | null
  created_at: string
}

export interface Person {
  id: string
  full_name: string
  avatar_url: string | null
  rating: number
}

/** Everything the service knows. It lives in memory: a restart begins with the demo data again. */
export function emptyState() {
  return {
    users: new Map<string, User>(),
    sessions: new Map<string, Session>(),
    requests: new Map<string, HelpRequest>(),
    responses: new Map<string, HelpResponse>(),
    payments: new Map<string, Payment>(),
    ratings: new Map<string, Rating>(),
    friendships: new Map<string, Friendship>(),
    notifications: new Map<string, Notification>(),
    ...emptyChats(),
    calls: new Map<string, Call>(),
    tickets: new Map<string, Ticket>(),
    ticketMessages: [] as TicketMessage[],
    /** By person. */
    assistantSettings: new Map<string, AssistantSettings>(),
    assistantTurns: new Map<string, AssistantTurn>(),
    assistanceCases: new Map<string, AssistanceCase>(),
    casePhotos: new Map<string, CasePhoto>(),
    /** Whose photos wait for the question that they belong to. */
    assistantImages: new Map<string, { user_id: string }>(),
    /** What tests want the assistant to answer next, by person. */
    scriptedAnswers: new Map<string, Record<string, unknown>[]>(),
    mapEvents: new Map<string, MapEvent>(),
    eventComments: [] as EventComment[],
    /** By event and voter. */
    eventVotes: new Map<string, EventVote>(),
    fuelStations: [] as FuelStation[],
    /** The first way of each route that was asked for lately, newest first. */
    plannedWays: [] as Way[],
    articles: new Map<string, Article>(),
    lastArticleId: 0,
    /** What may be told about the project, by its key. */
    topics: new Map<string, Topic>(),
    /** Where articles are published besides the site, by name. */
    channels: new Map<string, Channel>(),
    /** By the text that comes back with the answer. */
    channelSignIns: new Map<string, ChannelSignIn>(),
    publicationReviews: new Map<string, PublicationReview>(),
    ...emptyEditorial(),
    ...emptyMaxChannel(),
    dashboardBlocks: new Map<string, DashboardBlock>(),
    admins: new Map<string, AdminAccount>(),
    ...emptyInstagram(),
    ...emptyMcp(),
    /** What administrators have asked their assistant. */
    adminTurns: new Map<string, AdminTurn>(),
    anchors: new Map<string, Anchor>(),
    ledgerPayments: new Map<string, LedgerPayment>(),
    errorRecords: new Map<string, ErrorLogEntry>(),
    /** The newest last. */
    serverLog: [] as LogLine[],
    workJournal: new Map<string, JournalEntry>(),
    /** By name. */
    backups: new Map<string, Backup>(),
    uploads: new Map<string, Upload>(),
    blocks: [] as { id: string; user_id: string; blocked_id: string }[],
    favourites: [] as { id: string; user_id: string; helper_id: string; note: string | null }[],
    redemptions: [] as Redemption[],
    pointsEntries: [] as PointsEntry[],
    /** What people complain about each other, by number. */
    reports: new Map<string, Complaint>(),
    consents: new Map<string, { revision: number; accepted: boolean; client_id: string | null }>(),
    /** By `installation_id`. */
    pushInstallations: new Map<string, PushInstallation>(),
    mails: [] as Mail[],
    config: newConfig(),
  }
}

export type State = ReturnType<typeof emptyState>
