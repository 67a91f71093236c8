import type { AdminRules } from './adminRules'
import type t from './settingsTexts'

type Text = Parameters<typeof t>[0]
type Named<Kind> = {
  [Name in keyof AdminRules]: AdminRules[Name] extends Kind ? Name : never
}[keyof AdminRules]

export type RuleField = ({ toggle: Named<boolean> } | { number: Named<number> }) & {
  label: Text
  note: Text
  /** What has to be on for it to matter. */
  within?: Named<boolean>[]
}

/** The rules that are a switch or a number, by the part of the screen on which they stand. */
export const ruleFields = {
  settlement: [
    { number: 'minAmount', label: 'field.minAmount', note: 'field.amountRange' },
    { number: 'maxAmount', label: 'field.maxAmount', note: 'field.amountRange' },
  ],
  limits: [
    { number: 'maxRequestsPerDay', label: 'field.maxRequestsPerDay', note: 'field.oneActiveRequest' },
    { number: 'autoCancelHours', label: 'field.autoCancelHours', note: 'field.hoursRange' },
    {
      number: 'abandonedRequestHours',
      label: 'field.abandonedRequestHours',
      note: 'field.abandonedRequestHint',
    },
  ],
  moderation: [
    { toggle: 'reportAlerts', label: 'field.reportAlerts', note: 'field.reportAlertsDescription' },
    { number: 'reportsToBlock', label: 'field.reportsToBlock', note: 'field.manualModeration' },
  ],
  operations: [
    { toggle: 'maintenanceMode', label: 'field.maintenanceMode', note: 'field.maintenanceDescription' },
    { toggle: 'registrationOpen', label: 'field.registrationOpen', note: 'field.registrationDescription' },
    {
      toggle: 'fuelCatalogueRefreshEnabled',
      label: 'field.fuelCatalogueRefreshEnabled',
      note: 'field.fuelCatalogueRefreshDescription',
    },
  ],
  news: [
    { toggle: 'newsCollectorEnabled', label: 'news.collector', note: 'news.collectorDescription' },
    {
      toggle: 'newsAutoPublishEnabled',
      label: 'news.autoPublish',
      note: 'news.autoPublishDescription',
      within: ['newsCollectorEnabled'],
    },
    {
      toggle: 'projectEditorialEnabled',
      label: 'news.projectEditorial',
      note: 'news.projectEditorialDescription',
      within: ['newsCollectorEnabled', 'newsAutoPublishEnabled'],
    },
  ],
  max: [
    { toggle: 'maxPublicationEnabled', label: 'news.maxPublication', note: 'news.maxPublicationDescription' },
    {
      number: 'maxPublicationDailyLimit',
      label: 'news.maxDailyLimit',
      note: 'news.maxDailyLimitDescription',
      within: ['maxPublicationEnabled'],
    },
  ],
  assistant: [
    { toggle: 'assistantRuntimeEnabled', label: 'assistant.runtime', note: 'assistant.runtimeDescription' },
    {
      toggle: 'supportAutoReplyEnabled',
      label: 'assistant.supportAutoReply',
      note: 'assistant.supportAutoReplyDescription',
    },
  ],
  answers: [
    { number: 'assistantDailyTurnLimit', label: 'assistant.dailyLimit', note: 'assistant.dailyLimitHint' },
    {
      number: 'assistantDiamondDailyTurnLimit',
      label: 'assistant.diamondDailyLimit',
      note: 'assistant.diamondDailyLimitHint',
    },
  ],
} satisfies Record<string, RuleField[]>
