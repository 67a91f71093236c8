import { randomBytes } from 'node:crypto'
import { newInstagramControls, type InstagramControls } from './admin/channels/deliveries'
import { PROBLEM_SIGNS, type AdminRules } from '../src/admin/settings/adminRules'
import type { ProblemType } from '../src/shell/problemNames'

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
  /** Whether a caller's first word to the other device waits for the acceptance, or is passed on at once. */
  callOffersWait: boolean
  assistantAvailable: boolean
  liveVoiceAvailable: boolean
  /** How many questions somebody may ask the assistant in 24 hours. */
  assistantDailyLimit: number
  /** Whether agents of others can sign in by OAuth, too. */
  mcpOauth: boolean
  instagram: InstagramControls
}

/** As operators have named them. */
const problemLabels = {
  battery: 'Сел аккумулятор',
  fuel: 'Закончилось топливо',
  tire: 'Прокол колеса',
  towing: 'Нужна буксировка',
  sober_driver: 'Трезвый водитель',
  road_conflict: 'Конфликт на дороге',
  other: 'Другое',
} satisfies Record<ProblemType, string>

/** By which operators know whether the settings are still those that they have read. */
export const newVersion = () => randomBytes(32).toString('hex')

export const newConfig = (): RequestConfig => ({
  minAmount: 100,
  maxAmount: 100000,
  maxRequestsPerDay: 10,
  requestsPaused: false,
  problemTypes: (Object.keys(problemLabels) as ProblemType[]).map(value => ({
    value,
    icon: PROBLEM_SIGNS[value],
    label: problemLabels[value],
    enabled: true,
  })),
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
  callOffersWait: true,
  assistantAvailable: true,
  liveVoiceAvailable: true,
  assistantDailyLimit: 30,
  mcpOauth: true,
  instagram: newInstagramControls(),
})
