import * as v from 'valibot'
import { defineContract, lenientList } from '@/lib/defineContract'
import { defineErrorKeys } from '../frame/adminFailures'
import { isSame } from '../frame/isSame'
import { AdminRules, RULE_RANGES, ruleSchemas, type AdminRuleName } from './adminRules'

/* How the service tells its settings, and how they are changed: by the rules that differ, for a version of all of them. */

const version = v.pipe(v.string(), v.regex(/^[\da-f]{64}$/))

/** Something that happens in the project, and whether there is enough to write about it. */
const Topic = v.object({
  topicKey: v.string(),
  available: v.fallback(v.boolean(), false),
  mediaReady: v.fallback(v.boolean(), false),
  reason: v.fallback(v.string(), ''),
})
export type EditorialTopic = v.InferOutput<typeof Topic>

const Settings = v.pipe(
  v.strictObject({
    settlementMode: v.literal('direct_user_to_user'),
    platformCollectsFunds: v.literal(false),
    platformCommissionPercent: v.literal(0),
    commission: v.literal(0),
    ...ruleSchemas,
    projectEditorialVerifications: lenientList(Topic),
    apiVersion: v.pipe(v.string(), v.maxLength(64), v.regex(/^v\d+(\.\d+){0,2}([-+][\dA-Za-z.-]+)?$/)),
  }),
  v.check(({ minAmount, maxAmount }) => minAmount <= maxAmount),
)
type AdminSettings = v.InferOutput<typeof Settings>

export interface AdminSettingsSnapshot {
  version: string
  settings: AdminSettings
}
export type AdminSettingsPatch = Partial<AdminRules>

const CODE = 'ADMIN_SETTINGS_CONTRACT_INVALID'
const Snapshot = defineContract(
  CODE,
  v.strictObject({ success: v.literal(true), settings: Settings, version }),
)
const Saved = defineContract(
  CODE,
  v.strictObject({
    success: v.literal(true),
    settings: Settings,
    updatedKeys: v.array(v.string()),
    version,
  }),
)

/** Whether all that was to be changed is as it should be. */
export const holdsPatch = (settings: AdminSettings, patch: AdminSettingsPatch) =>
  (Object.keys(patch) as AdminRuleName[]).every(name => isSame(settings[name], patch[name]))

export function parseAdminSettingsSnapshot(reply: unknown): AdminSettingsSnapshot {
  const { settings, version } = Snapshot.read(reply)
  return { settings, version }
}

/** The settings after a change, if it is the one that was sent. */
export function parseAdminSettingsMutation(
  reply: unknown,
  sent: { expectedVersion: string; patch: AdminSettingsPatch },
): AdminSettingsSnapshot {
  const { settings, version, updatedKeys } = Saved.read(reply)
  const isWhatWasSent =
    version !== sent.expectedVersion &&
    isSame(updatedKeys.sort(), Object.keys(sent.patch).sort()) &&
    holdsPatch(settings, sent.patch)
  if (!isWhatWasSent) throw new TypeError('Something else was saved than what was sent')
  return { settings, version }
}

/** The rules among the settings, for a form to change. */
export const cloneAdminSettingsDraft = (settings: AdminSettings): AdminRules => v.parse(AdminRules, settings)

/** What a form changes; or the first field that can't be saved as it is, such as "problemTypes.2.label". */
export function diffAdminSettingsPatch(
  draft: AdminRules,
  settings: AdminSettings,
): { patch: AdminSettingsPatch; mistake?: string } {
  const { success, output, issues } = v.safeParse(AdminRules, draft)
  if (!success) {
    const mistakes = issues.map(issue => v.getDotPath(issue) ?? '')
    // That the amounts don't fit together is found last.
    return { patch: {}, mistake: mistakes.find(name => name === 'minAmount') ?? mistakes[0] }
  }
  const changed = Object.entries(output).filter(
    ([name, value]) => !isSame(value, settings[name as AdminRuleName]),
  )
  return { patch: Object.fromEntries(changed) }
}

export const adminSettingsErrorKey = defineErrorKeys({ 400: 'validation', 409: 'conflict' })

/** What to say of a field that can't be saved as it is. */
export function adminSettingsValidationKey(field: string) {
  if (field === 'minAmount' || field === 'maxAmount') return 'validation.amountRange'
  if (field === 'problemTypes') return 'validation.problemRequired'
  if (field.startsWith('problemTypes.')) return 'validation.problemLabel'
  return field in RULE_RANGES && !field.startsWith('assistant')
    ? 'validation.limitRange'
    : 'validation.invalid'
}
