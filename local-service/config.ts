import { randomBytes } from 'node:crypto'
import { newInstagramControls, type InstagramControls } from './admin/channels/deliveries'
import type { AdminRules } from '../src/admin/settings/adminRules'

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

/** By which operators know whether the settings are still those that they have read. */
export const newVersion = () => randomBytes(32).toString('hex')

export const newConfig = (): RequestConfig => ({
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
})
