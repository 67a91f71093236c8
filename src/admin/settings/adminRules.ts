import * as v from 'valibot'
import type { ProblemType } from '@/shell/problemNames'

/* The rules that operators give the service, which checks them by the same schema. */

/** Each kind of trouble keeps its sign; only its name can change. */
export const PROBLEM_SIGNS = {
  battery: '🔋',
  fuel: '⛽',
  tire: '🛞',
  towing: '🚗',
  sober_driver: '🚕',
  road_conflict: '🚨',
  other: '🔧',
} satisfies Record<ProblemType, string>
const PROBLEM_TYPES = Object.keys(PROBLEM_SIGNS) as ProblemType[]

/** The least and the most of each number. */
export const RULE_RANGES = {
  minAmount: [100, 100_000],
  maxAmount: [100, 100_000],
  maxRequestsPerDay: [1, 100],
  autoCancelHours: [1, 24],
  abandonedRequestHours: [1, 168],
  reportsToBlock: [1, 100],
  assistantDailyTurnLimit: [1, 200],
  assistantDiamondDailyTurnLimit: [1, 100_000],
  maxPublicationDailyLimit: [1, 100],
} as const

const inRange = ([least, most]: readonly [number, number]) =>
  v.pipe(v.number(), v.minValue(least), v.maxValue(most))
const whole = (range: readonly [number, number]) => v.pipe(inRange(range), v.integer())

const ProblemTypeRule = v.pipe(
  v.strictObject({
    value: v.picklist(PROBLEM_TYPES),
    icon: v.string(),
    label: v.pipe(
      v.string(),
      v.minLength(2),
      v.maxLength(80),
      v.check(name => name === name.trim()),
    ),
    enabled: v.boolean(),
  }),
  v.check(({ value, icon }) => icon === PROBLEM_SIGNS[value]),
)

/** In the order in which mistakes are told. */
export const ruleSchemas = {
  minAmount: inRange(RULE_RANGES.minAmount),
  maxAmount: inRange(RULE_RANGES.maxAmount),
  maxRequestsPerDay: whole(RULE_RANGES.maxRequestsPerDay),
  autoCancelHours: whole(RULE_RANGES.autoCancelHours),
  abandonedRequestHours: whole(RULE_RANGES.abandonedRequestHours),
  reportsToBlock: whole(RULE_RANGES.reportsToBlock),
  assistantDailyTurnLimit: whole(RULE_RANGES.assistantDailyTurnLimit),
  assistantDiamondDailyTurnLimit: whole(RULE_RANGES.assistantDiamondDailyTurnLimit),
  maxPublicationDailyLimit: whole(RULE_RANGES.maxPublicationDailyLimit),
  reportAlerts: v.boolean(),
  maintenanceMode: v.boolean(),
  registrationOpen: v.boolean(),
  fuelCatalogueRefreshEnabled: v.boolean(),
  assistantRuntimeEnabled: v.boolean(),
  newsCollectorEnabled: v.boolean(),
  newsAutoPublishEnabled: v.boolean(),
  projectEditorialEnabled: v.boolean(),
  maxPublicationEnabled: v.boolean(),
  supportAutoReplyEnabled: v.boolean(),
  problemTypes: v.pipe(
    v.array(ProblemTypeRule),
    v.check(types => types.map(({ value }) => value).join() === PROBLEM_TYPES.join()),
    v.check(types => types.some(({ enabled }) => enabled)),
  ),
}

export const AdminRules = v.pipe(
  v.object(ruleSchemas),
  v.forward(
    v.partialCheck([['minAmount'], ['maxAmount']], ({ minAmount, maxAmount }) => minAmount <= maxAmount),
    ['minAmount'],
  ),
)
export type AdminRules = v.InferOutput<typeof AdminRules>
export type AdminRuleName = keyof AdminRules
