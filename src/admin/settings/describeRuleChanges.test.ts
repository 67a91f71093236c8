import { expect, it } from 'vitest'
import { parseAdminSettingsSnapshot } from './adminSettingsContract'
import { describeRuleChanges } from './describeRuleChanges'
import { settingsReply } from './testSettings'

const { settings } = parseAdminSettingsSnapshot(settingsReply())

it('says what each rule will be, as the form says it', () => {
  const [battery, fuel, tire, ...others] = settings.problemTypes
  const problemTypes = [
    { ...battery!, enabled: false },
    { ...fuel!, label: 'Кончился бензин' },
    { ...tire!, label: 'Колесо', enabled: false },
    ...others,
  ]
  const patch = {
    maintenanceMode: true,
    registrationOpen: false,
    reportAlerts: true,
    minAmount: 1500,
    autoCancelHours: 2,
    reportsToBlock: 7,
    problemTypes,
  }
  expect(describeRuleChanges(patch, settings)).toEqual({
    'Срок автоотмены': '2 часа',
    'Приём новых заявок': 'приостановлен',
    'Минимальная сумма заявки': '1\u00a0500\u00a0₽',
    'Категории проблем':
      'Аккумулятор: выключено\nТопливо: «Кончился бензин»\nКолесо или шина: «Колесо», выключено',
    'Доступность регистрации': 'выключено',
    'Сигналы о жалобах': 'включено',
    'Порог жалоб': '7',
  })
  expect(describeRuleChanges({ maintenanceMode: false }, settings)).toEqual({
    'Приём новых заявок': 'открыт',
  })
})
