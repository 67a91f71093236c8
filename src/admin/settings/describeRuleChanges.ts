import { formatFigure, formatRoubles } from '@/ui/formatFigure'
import type { AdminRuleName, AdminRules } from './adminRules'
import type { AdminSettingsPatch } from './adminSettingsContract'
import t from './settingsTexts'

const HOURS = { style: 'unit', unit: 'hour', unitDisplay: 'long' } as const

const state = (isOn: boolean) => t(isOn ? 'changed.on' : 'changed.off')

/** The new value of each changed rule, by the rule's label, both as text. */
export const describeRuleChanges = (patch: AdminSettingsPatch, before: AdminRules): Record<string, string> =>
  Object.fromEntries(
    (Object.keys(patch) as AdminRuleName[])
      .sort()
      .map(name => [t(`changed.${name}`), newValue(name, patch[name]!, before)]),
  )

function newValue(name: AdminRuleName, value: AdminRules[AdminRuleName], before: AdminRules): string {
  if (Array.isArray(value)) return newProblemTypes(value, before.problemTypes)
  // Its line speaks of taking requests, and its switch of not taking them.
  if (name === 'maintenanceMode') return t(value ? 'changed.paused' : 'changed.taken')
  if (typeof value === 'boolean') return state(value)
  if (name === 'minAmount' || name === 'maxAmount') return formatRoubles(value)
  return formatFigure(value, name.endsWith('Hours') ? HOURS : undefined)
}

/** Only what is new of each kind of trouble, in a line of its own. */
function newProblemTypes(types: AdminRules['problemTypes'], before: AdminRules['problemTypes']): string {
  const lines = types.map(({ value, label, enabled }, index) => {
    const known = before[index]!
    const news = [
      label !== known.label && t('changed.name', { name: label }),
      enabled !== known.enabled && state(enabled),
    ].filter(Boolean)
    return news.length > 0 && `${t(`problemTypes.${value}`)}: ${news.join(', ')}`
  })
  return lines.filter(Boolean).join('\n')
}
