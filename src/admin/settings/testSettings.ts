import type { ProblemType } from '@/shell/problemNames'

/* The settings as the service tells them. */

export const VERSION = 'a'.repeat(64)
export const NEXT_VERSION = 'b'.repeat(64)

const signs = {
  battery: '🔋',
  fuel: '⛽',
  tire: '🛞',
  towing: '🚗',
  sober_driver: '🚕',
  road_conflict: '🚨',
  other: '🔧',
} satisfies Record<ProblemType, string>

export const settingsReply = (changes: object = {}, version = VERSION) => ({
  success: true,
  version,
  settings: {
    minAmount: 100,
    maxAmount: 100_000,
    maxRequestsPerDay: 10,
    autoCancelHours: 24,
    abandonedRequestHours: 48,
    problemTypes: Object.entries(signs).map(([value, icon]) => ({
      value,
      icon,
      label: value,
      enabled: true,
    })),
    reportAlerts: true,
    reportsToBlock: 5,
    maintenanceMode: false,
    registrationOpen: true,
    fuelCatalogueRefreshEnabled: true,
    assistantRuntimeEnabled: true,
    assistantDailyTurnLimit: 30,
    assistantDiamondDailyTurnLimit: 100,
    newsCollectorEnabled: true,
    newsAutoPublishEnabled: false,
    projectEditorialEnabled: false,
    maxPublicationEnabled: true,
    maxPublicationDailyLimit: 10,
    supportAutoReplyEnabled: false,
    settlementMode: 'direct_user_to_user',
    platformCollectsFunds: false,
    platformCommissionPercent: 0,
    commission: 0,
    apiVersion: 'v1.0.0',
    projectEditorialVerifications: [],
    ...changes,
  },
})
