import { accounts } from './accounts/accounts'
import { notifications } from './accounts/notifications'
import { startUp } from './accounts/startUp'
import { verification } from './accounts/verification'
import { adminAccounts } from './areas/adminAccounts'
import { adminAnalytics } from './areas/adminAnalytics'
import { adminArticles } from './areas/adminArticles'
import { adminAssistant } from './areas/adminAssistant'
import { adminBackups } from './areas/adminBackups'
import { adminBlocks } from './areas/adminBlocks'
import { adminBroadcast } from './areas/adminBroadcast'
import { adminBulk } from './areas/adminBulk'
import { adminCalls } from './areas/adminCalls'
import { adminChannels } from './areas/adminChannels'
import { adminChats } from './areas/adminChats'
import { adminDashboard } from './areas/adminDashboard'
import { adminDiagnostics } from './areas/adminDiagnostics'
import { adminEditorial } from './areas/adminEditorial'
import { adminErrors } from './areas/adminErrors'
import { adminFinance } from './areas/adminFinance'
import { adminInstagram } from './areas/adminInstagram'
import { adminLetters } from './areas/adminLetters'
import { adminLogs } from './areas/adminLogs'
import { adminMax } from './areas/adminMax'
import { adminMcp } from './areas/adminMcp'
import { adminPublishing } from './areas/adminPublishing'
import { adminRadioMap } from './areas/adminRadioMap'
import { adminReports } from './areas/adminReports'
import { adminRequests } from './areas/adminRequests'
import { adminSession } from './areas/adminSession'
import { adminSettings } from './areas/adminSettings'
import { adminTopics } from './areas/adminTopics'
import { adminTwoFactor } from './areas/adminTwoFactor'
import { adminUserChanges } from './areas/adminUserChanges'
import { adminUsers } from './areas/adminUsers'
import { adminWorkJournal } from './areas/adminWorkJournal'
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

/** Each area adds its endpoints and live events; a new one is a file in `areas/` and a word here. */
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
