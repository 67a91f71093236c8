import { accounts } from './accounts/accounts'
import { notifications } from './accounts/notifications'
import { startUp } from './accounts/startUp'
import { verification } from './accounts/verification'
import { adminAccounts } from './admin/access/administrators'
import { adminSession } from './admin/access/session'
import { adminTwoFactor } from './admin/access/twoFactor'
import { adminAnalytics } from './admin/analytics'
import { adminArticles } from './admin/articles/articles'
import { adminEditorial } from './admin/articles/editorial'
import { adminPublishing } from './admin/articles/publishing'
import { adminTopics } from './admin/articles/topics'
import { adminAssistant } from './admin/assistant'
import { adminBlocks } from './admin/blocks'
import { adminBroadcast } from './admin/broadcast'
import { adminChannels } from './admin/channels/channels'
import { adminInstagram } from './admin/channels/instagram'
import { adminMax } from './admin/channels/max'
import { adminDashboard } from './admin/dashboard'
import { adminMcp } from './admin/mcp/mcp'
import { adminBulk } from './admin/people/bulk'
import { adminCalls } from './admin/people/calls'
import { adminChats } from './admin/people/chats'
import { adminLetters } from './admin/people/letters'
import { adminReports } from './admin/people/reports'
import { adminRequests } from './admin/people/requests'
import { adminUserChanges } from './admin/people/userChanges'
import { adminUsers } from './admin/people/users'
import { adminSettings } from './admin/settings'
import { adminBackups } from './admin/system/backups'
import { adminDiagnostics } from './admin/system/diagnostics'
import { adminErrors } from './admin/system/errors'
import { adminFinance } from './admin/system/finance'
import { adminLogs } from './admin/system/logs'
import { adminRadioMap } from './admin/system/radioMap'
import { adminWorkJournal } from './admin/system/workJournal'
import { assistant } from './assistant/assistant'
import { cases } from './assistant/cases/cases'
import { calls } from './calls/calls'
import { chats } from './chat/chats'
import { friends } from './friends/friends'
import { presence } from './friends/presence'
import { home } from './home/home'
import { fuelStations } from './map/fuelStations'
import { geocoding } from './map/geocoding'
import { mapEvents } from './map/mapEvents'
import { maps } from './map/maps'
import { positions } from './map/positions'
import { routing } from './map/routing'
import { favourites } from './profile/favourites'
import { profile } from './profile/profile'
import { rewards } from './profile/rewards'
import { support } from './profile/support'
import { payments } from './requests/payments'
import { progress } from './requests/progress'
import { ratings } from './requests/ratings'
import { requests } from './requests/requests'
import { responses } from './requests/responses'
import { road } from './requests/road'
import { sos } from './requests/sos'
import type { Service } from './service'
import { socket } from './socket'
import { media } from './uploads'

/**
 * Each area adds its endpoints and live events. A new one is a word here and a file beside its records, in the folder
 * named as the feature of the client that asks.
 */
export const areas: ((service: Service) => void)[] = [
  accounts,
  verification,
  profile,
  favourites,
  media,
  adminSession,
  adminBlocks,
  adminDashboard,
  adminAnalytics,
  adminSettings,
  adminBroadcast,
  adminTwoFactor,
  adminMcp,
  adminAssistant,
  adminArticles,
  adminPublishing,
  adminInstagram,
  adminChannels,
  adminMax,
  adminEditorial,
  adminTopics,
  adminUsers,
  adminUserChanges,
  adminLetters,
  adminRequests,
  adminBulk,
  adminReports,
  adminChats,
  adminCalls,
  adminRadioMap,
  adminFinance,
  adminErrors,
  adminLogs,
  adminWorkJournal,
  adminDiagnostics,
  adminBackups,
  adminAccounts,
  startUp,
  friends,
  notifications,
  chats,
  calls,
  geocoding,
  presence,
  socket,
  requests,
  responses,
  road,
  positions,
  sos,
  payments,
  ratings,
  progress,
  rewards,
  mapEvents,
  fuelStations,
  maps,
  routing,
  home,
  support,
  assistant,
  cases,
]
