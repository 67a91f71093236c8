/*
 * Lets operators read and change the rules that the running service keeps in its config. Reading
 * translates the config into the operators' names and adds fixed facts; saving lays the sent
 * changes over that same view, checks the whole and translates it back. A version, renewed by each
 * successful save, ties a change to the state its sender has seen.
 */
import * as v from 'valibot'
import { AdminRules, ruleSchemas } from '../../src/admin/settings/adminRules'
import { newVersion } from '../config'
import { Refusal } from '../refusal'
import { check } from '../routes'
import type { Service } from '../service'
import type { State } from '../state'

/**
 * Strict, so an unknown or fixed key such as commission is refused instead of silently ignored.
 */
const Change = v.object({
  expectedVersion: v.string(),
  settings: v.partial(v.strictObject(ruleSchemas)),
})

/** The rules of the service, as operators set them. */
export function adminSettings({ admin, state }: Service) {
  const operators = admin('system_settings')

  operators('GET', '/admin/settings', () => ({
    settings: settingsOf(state),
    version: state.config.settingsVersion,
  }))

  operators('PUT', '/admin/settings', Change, ({ input }) => {
    const { config } = state
    // Must come before anything is written: of two operators who have read the same version, the
    // second to save gets 409 and has to read again.
    if (input.expectedVersion !== config.settingsVersion) {
      throw new Refusal(409, 'SETTINGS_CHANGED', 'Настройки тем временем изменил другой администратор')
    }
    // The merged whole is checked, since a change can be valid alone and still clash with a stored
    // value, such as a new minAmount above the present maxAmount. The three names taken out here
    // are called differently in the config.
    const { maintenanceMode, assistantRuntimeEnabled, assistantDailyTurnLimit, ...rules } = check(
      AdminRules,
      {
        ...settingsOf(state),
        ...input.settings,
      },
    )
    Object.assign(config, rules, {
      requestsPaused: maintenanceMode,
      assistantAvailable: assistantRuntimeEnabled,
      assistantDailyLimit: assistantDailyTurnLimit,
      settingsVersion: newVersion(),
    })
    // Read again from the config, so the answer shows what was stored. The updated keys are those
    // sent, even where a value stayed the same.
    return {
      settings: settingsOf(state),
      updatedKeys: Object.keys(input.settings).sort(),
      version: config.settingsVersion,
    }
  })
}

/** The facts of a topic still hold. */
const checked = { available: true, verifiedAt: '2025-12-22T05:40:00Z' }

/** What can be set, under the names that operators know, and what can't be. */
const settingsOf = ({ config, topics }: State) => ({
  ...v.parse(AdminRules, {
    ...config,
    maintenanceMode: config.requestsPaused,
    assistantRuntimeEnabled: config.assistantAvailable,
    assistantDailyTurnLimit: config.assistantDailyLimit,
  }),
  settlementMode: 'direct_user_to_user',
  platformCollectsFunds: false,
  platformCommissionPercent: 0,
  commission: 0,
  apiVersion: 'v1.0.0',
  projectEditorialVerifications: [
    ...Array.from(topics.keys(), topicKey => ({ ...checked, topicKey, mediaReady: true, reason: '' })),
    { ...checked, topicKey: 'chat:quiet_hours', mediaReady: false, reason: 'Нет проверенной картинки' },
  ],
})
