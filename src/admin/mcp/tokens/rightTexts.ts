import { defineTexts } from '@/lib/texts'

/** What agents may be allowed to do, in words. */
const t = defineTexts('adminMcp', {
  'capability.diagnostics.label': ['Состояние системы', 'System status'],
  'capability.diagnostics.description': [
    'База данных, Redis, память и агрегированные счётчики.',
    'Database, Redis, memory and total counts.',
  ],
  'capability.locationSecurity.label': ['Антиспуфинг и fingerprint', 'Anti-spoofing and fingerprints'],
  'capability.locationSecurity.description': [
    'Суммарные показатели геозащиты без сырых секретов.',
    'Location spoofing protection totals, without raw secrets.',
  ],
  'capability.errors.label': ['Сводка ошибок', 'Error summary'],
  'capability.errors.description': [
    'Категории ошибок и безопасные диагностические данные.',
    'Error categories and safe diagnostic data.',
  ],
  'capability.release.label': ['Состояние релиза', 'Release status'],
  'capability.release.description': [
    'Версии, готовность и публичные сведения о выпуске.',
    'Versions, readiness and public release details.',
  ],
  'capability.adminRead.label': ['Чтение админки', 'Read admin data'],
  'capability.adminRead.description': [
    'Просмотр административных данных, включая персональные.',
    'View administrative data, including personal data.',
  ],
  'capability.adminWrite.label': ['Операционное управление', 'Everyday management'],
  'capability.adminWrite.description': [
    'Пользователи, заявки, модерация и контент. Выполняется сразу, без отдельного допуска.',
    'Users, requests, moderation and content. Carried out immediately, without separate approval.',
  ],
  'capability.systemControl.label': ['Управление системой', 'System control'],
  'capability.systemControl.description': [
    'Кеши, резервные копии, OTA и сервисы. Выполняется сразу, без отдельного допуска.',
    'Caches, backups, OTA and services. Carried out immediately, without separate approval.',
  ],
  'capability.securityManage.label': ['Администраторы и права', 'Administrators and rights'],
  'capability.securityManage.description': [
    'Управление административными аккаунтами и доступом. Каждое изменение — только с одноразовым допуском.',
    'Manage administrator accounts and access. Every change needs a one-time approval.',
  ],
  'capability.criticalExecute.label': ['Критические операции', 'Critical operations'],
  'capability.criticalExecute.description': [
    'Удаления, ручная сверка расчётов и глобальные настройки. Удаление данных людей, деньги и восстановление базы — только с одноразовым допуском, остальное выполняется сразу.',
    'Deletions, manual reconciliation of settlements and global settings. Deleting people’s data, handling money and restoring the database need a one-time approval; the rest is carried out immediately.',
  ],
  'capability.superadminFull.label': ['Полный MCP-суперадмин', 'Full MCP super admin'],
  'capability.superadminFull.description': [
    'Все разрешённые возможности приложения.',
    'Everything the app allows.',
  ],
  'capability.unknownDescription': [
    'Возможность объявлена сервером; проверьте её идентификатор.',
    'Declared by the service; check its identifier.',
  ],

  'profile.diagnostics.label': ['Диагностика', 'Diagnostics'],
  'profile.diagnostics.description': [
    'Только безопасное наблюдение за состоянием.',
    'Safe status monitoring only.',
  ],
  'profile.operator.label': ['Оператор', 'Operator'],
  'profile.operator.description': ['Чтение и обычные рабочие действия.', 'Viewing data and routine actions.'],
  'profile.administrator.label': ['Администратор', 'Administrator'],
  'profile.administrator.description': [
    'Рабочие действия и управление сервисами.',
    'Routine actions and control of services.',
  ],
  'profile.superadmin.label': ['Суперадминистратор', 'Super admin'],
  'profile.superadmin.description': [
    'Полный критический доступ с усиленным подтверждением.',
    'Full critical access, with stronger confirmation.',
  ],
  'profile.unknownDescription': ['Профиль, объявленный сервером.', 'A profile declared by the service.'],
})

const capabilities = {
  'diagnostics:read': 'diagnostics',
  'location-security:read': 'locationSecurity',
  'errors:read': 'errors',
  'release:read': 'release',
  'admin:read': 'adminRead',
  'admin:write': 'adminWrite',
  'system:control': 'systemControl',
  'security:manage': 'securityManage',
  'critical:execute': 'criticalExecute',
  'superadmin:full': 'superadminFull',
} as const
const profiles = ['diagnostics', 'operator', 'administrator', 'superadmin'] as const

const has = <Names extends object>(names: Names, name: PropertyKey): name is keyof Names =>
  Object.hasOwn(names, name)

/** A capability in words; one that this client doesn't know yet goes by its identifier. */
export function capabilityWords(scope: string) {
  if (!has(capabilities, scope)) return { label: scope, text: t('capability.unknownDescription') }
  const stem = capabilities[scope]
  return { label: t(`capability.${stem}.label`), text: t(`capability.${stem}.description`) }
}

export function profileWords(id: string) {
  const known = profiles.find(profile => profile === id)
  if (!known) return { label: id, text: t('profile.unknownDescription') }
  return { label: t(`profile.${known}.label`), text: t(`profile.${known}.description`) }
}
