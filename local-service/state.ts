import { randomBytes } from 'node:crypto'
import type { AdminTurn } from './adminTurn'
import type { AssistantSettings } from './assistant/settings'
import type { AssistantTurn } from './assistant/turn'
import type { Call } from './calls/call'
import type { AssistanceCase, CasePhoto } from './cases/case'
import type { Complaint } from './complaints'
import type { Channel, ChannelName, ChannelSignIn, Delivery } from './channels'
import { emptyChats } from './chats/kept'
import { emptyEditorial } from './editorial'
import type { EventType } from './mapEvents'
import { emptyInstagram, newInstagramControls, type InstagramControls } from './instagram/deliveries'
import { emptyMaxChannel } from './maxChannel'
import { emptyMcp } from './mcp/records'
import type { PublicationReview } from './publishing/reviews'
import type { Ticket, TicketMessage } from './support/ticket'
import type { Anchor } from './system/anchors'
import type { Backup } from './system/backups'
import type { LedgerPayment } from './system/ledger'
import type { LogLine } from './system/serverLog'
import type { JournalEntry } from './system/workJournal'
import type { Topic } from './topics'
import type { Way } from './ways'
import type { AdminRules } from '../src/admin/settings/adminRules'
import type { ErrorLogEntry } from '../src/admin/system/errors/errorReplies'
import type { FuelState } from '../src/map/fuel/fuelStation'
import type { PremiumTier } from '../src/profile/rewards/premiumRewards'
import type { RequestStatus, ResponseStatus } from '../src/requests/helpRequest'

/** Everything the service knows. It lives in memory: a restart begins with the demo data again. */

export interface User {
  id: string
  email: string
  phone: string
  full_name: string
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
  is_available_to_help: boolean
  help_radius_km: number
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
  car_brand: string | null
  car_model: string | null
  car_year: number | null
  car_color: string | null
  car_number: string | null
  car_type: string | null
  car_photo_url: string | null
  has_jumper_cables: boolean
  has_tow_rope: boolean
  has_fuel_canister: boolean
  has_compressor: boolean
  can_change_tire: boolean
  has_tools: boolean
  is_mechanic: boolean
  notify_new_requests: boolean
  notify_messages: boolean
  notify_sound: boolean
  notify_email_digest: boolean
  email_digest_locale: 'ru' | 'en'
  allow_calls: boolean
  default_mic_enabled: boolean
  default_camera_enabled: boolean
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

export interface Friendship {
  id: string
  /** Who asked. */
  user_id: string
  friend_id: string
  status: 'pending' | 'accepted'
  message: string | null
  created_at: string
  accepted_at: string | null
  /** The group each side has put the other into, by user id. */
  groups: Record<string, string | null>
}

export interface Notification {
  id: string
  user_id: string
  type: string
  title: string
  body: string
  message_key: string
  message_params: Record<string, boolean>
  data: {
    help_request_id?: string
    user_id?: string
    chat_id?: string | null
    chat_type?: 'direct'
    call_id?: string
    caller_id?: string
    call_type?: Call['call_type']
    missed?: boolean
    ticket_id?: string
  }
  is_read: boolean
  created_at: string
  sender: Person | null
}

export interface Person {
  id: string
  full_name: string
  avatar_url: string | null
  rating: number
}

/** What somebody warns other drivers of. */
export interface MapEvent {
  id: string
  event_type: EventType
  latitude: number
  longitude: number
  address: string | null
  description: string | null
  severity: string
  /** Only events of the type "custom" have a name and a sign of their own. */
  custom_name: string | null
  custom_icon: string | null
  custom_icon_type: 'emoji' | 'image' | null
  user_id: string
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

export interface EventVote {
  event_id: string
  user_id: string
  vote_type: 'confirm' | 'report'
}

export interface FuelStation {
  id: string
  latitude: number
  longitude: number
  name: string
  brand: string
  openingHours: string
  fuelTypes: string[]
  /** What drivers report. */
  availability: { status: FuelState; fuels: Record<string, FuelState>; queue: boolean } | null
}

export interface Article {
  id: number
  title: string
  preview_text: string | null
  content: string
  category: 'news' | 'project'
  image_url: string | null
  image_urls: string[]
  video_url: string | null
  video_urls: string[]
  video_thumbnail: string | null
  published_at: string | null
  views_count: number
  status: 'published' | 'draft' | 'archived'

  /* What only the administration knows. */
  published_to_telegram: boolean
  published_to_vk: boolean
  published_to_max: boolean
  created_at: string
  author_name: string
  /** The topic of the project that it is about. */
  source_key: string | null
  /** Set while its posts are still being removed from the channels. */
  deletion_requested_at: string | null
  publication_delivery: Partial<Record<ChannelName, Delivery>>
  deletion_delivery: Partial<Record<ChannelName, { state: string; confirmed: number; remaining: number }>>
}

/** An advertisement, a tip or a partner on the dashboard. */
export interface DashboardBlock {
  id: number
  type: 'ad' | 'tip' | 'partner'
  title: string
  title_en: string
  content: string
  content_en: string
  icon: string
  link_url: string
  button_text: string
  button_text_en: string
  /* Names of the palette. */
  gradient_from: string
  gradient_via: string | null
  gradient_to: string
  button_color: string
  sort_order: number
  is_active: boolean
}

export interface AdminAccount {
  id: string
  username: string
  email: string
  full_name: string
  role: 'super_admin' | 'admin' | 'moderator'
  permissions: Record<string, boolean>
  last_login: string | null
  locked: boolean
  /** Only their name is left, for whatever they have written. */
  is_deleted: boolean
  /** Always accepted, for demonstrations and tests. */
  two_factor_code: string | null
  hidden: {
    password: string
    totp_secret: string | null
    /** Each lets its owner in once, without the authenticator. */
    recovery_codes: string[]
    /** A new authenticator that hasn't shown its first code yet. */
    totp_setup: { secret: string; until: number } | null
    /** Until then the authenticator can be replaced: its owner has signed in with a recovery code. */
    replaceable_until: number
  }
}

/** What operators set, some of it under names of its own, and what only demonstrations and tests change. */
export interface RequestConfig extends Omit<
  AdminRules,
  'maintenanceMode' | 'assistantRuntimeEnabled' | 'assistantDailyTurnLimit'
> {
  /** New with each change by an operator. */
  settingsVersion: string
  requestsPaused: boolean
  capabilities: { responseCounterOffer: boolean }
  /** Whether groups tell their histories by cursors. */
  cursorPaging: boolean
  /** How long a call rings. */
  callRingSeconds: number
  assistantAvailable: boolean
  liveVoiceAvailable: boolean
  /** How many questions somebody may ask the assistant in 24 hours. */
  assistantDailyLimit: number
  /** Whether agents of others can sign in by OAuth, too. */
  mcpOauth: boolean
  instagram: InstagramControls
}

/** Points that were exchanged for Premium. */
export interface Redemption {
  /** By which a repeated request is known. */
  key: string
  user_id: string
  reward_id: string
  expires_at: string
}

/** Points that somebody got or, below 0, spent. */
export interface PointsEntry {
  id: string
  user_id: string
  type: string
  amount: number
  balanceAfter: number
  referenceType: string | null
  referenceId: string | null
  metadata: object
  createdAt: string
}

export interface Upload {
  id: string
  type: string
  bytes: Buffer
  /** A document keeps its name. */
  name?: string
  /** Who has uploaded it for a message, and by which operation. */
  user_id?: string
  operation_id?: string
  /** What is said in a recording. */
  spoken?: string
}

/** A device that wants push messages, with whatever else it told of itself. */
export interface PushInstallation {
  user_id: string
  push_credential: string
  notification_locale?: string
  notification_locale_revision?: number
  /** It takes no messages any more. */
  invalid?: boolean
}

/** A letter. What people bring back from it is checked against this record. */
export interface Mail {
  to: string
  subject: string
  about: 'email' | 'email_change' | 'password' | 'administration'
  user_id: string
  /** The reset code or confirmation token that the letter carries. */
  token: string
  /** What an operator has written. */
  text?: string
  expires_at: string
}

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
    config: {
      minAmount: 100,
      maxAmount: 100000,
      maxRequestsPerDay: 10,
      requestsPaused: false,
      problemTypes: [
        { value: 'battery', icon: '🔋', label: 'Сел аккумулятор', enabled: true },
        { value: 'fuel', icon: '⛽', label: 'Закончилось топливо', enabled: true },
        { value: 'tire', icon: '🛞', label: 'Прокол колеса', enabled: true },
        { value: 'towing', icon: '🚗', label: 'Нужна буксировка', enabled: true },
        { value: 'sober_driver', icon: '🚕', label: 'Трезвый водитель', enabled: true },
        { value: 'road_conflict', icon: '🚨', label: 'Конфликт на дороге', enabled: true },
        { value: 'other', icon: '🔧', label: 'Другое', enabled: true },
      ],
      settingsVersion: newVersion(),
      registrationOpen: true,
      autoCancelHours: 24,
      abandonedRequestHours: 48,
      reportAlerts: true,
      reportsToBlock: 5,
      fuelCatalogueRefreshEnabled: true,
      newsCollectorEnabled: true,
      newsAutoPublishEnabled: false,
      projectEditorialEnabled: true,
      maxPublicationEnabled: true,
      maxPublicationDailyLimit: 10,
      supportAutoReplyEnabled: false,
      assistantDiamondDailyTurnLimit: 100,
      capabilities: { responseCounterOffer: true },
      cursorPaging: true,
      callRingSeconds: 45,
      assistantAvailable: true,
      liveVoiceAvailable: true,
      assistantDailyLimit: 30,
      mcpOauth: true,
      instagram: newInstagramControls(),
    } as RequestConfig,
  }
}

/** By which operators know whether the settings are still those that they have read. */
export const newVersion = () => randomBytes(32).toString('hex')

export type State = ReturnType<typeof emptyState>
