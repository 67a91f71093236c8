import { defineTexts } from '@/lib/texts'

/** What agents may be allowed to do, in words. */
const t = defineTexts('adminMcp', {
  'capability.diagnostics.label': ['Состояние системы', 'State of the system'],
  'capability.diagnostics.description': [
    'База данных, Redis, память и агрегированные счётчики.',
    'Database, Redis, memory and summed-up counters.',
  ],
  'capability.locationSecurity.label': ['Антиспуфинг и fingerprint', 'Anti-spoofing and fingerprints'],
  'capability.locationSecurity.description': [
    'Суммарные показатели геозащиты без сырых секретов.',
    'Totals of the protection against false positions, without raw secrets.',
  ],
  'capability.errors.label': ['Сводка ошибок', 'Summary of errors'],
  'capability.errors.description': [
    'Категории ошибок и безопасные диагностические данные.',
    'Kinds of errors and safe diagnostic data.',
  ],
  'capability.release.label': ['Состояние релиза', 'State of the release'],
  'capability.release.description': [
    'Версии, готовность и публичные сведения о выпуске.',
    'Versions, readiness and what is public about the release.',
  ],
  'capability.adminRead.label': ['Чтение админки', 'Reading the administration'],
  'capability.adminRead.description': [
    'Просмотр административных данных, включая персональные.',
    'Sees administrative data, people’s personal data among them.',
  ],
  'capability.adminWrite.label': ['Операционное управление', 'Everyday management'],
  'capability.adminWrite.description': [
    'Пользователи, заявки, модерация и контент. Выполняется сразу, без отдельного допуска.',
    'Users, requests, moderation and content. Done at once, without an approval.',
  ],
  'capability.systemControl.label': ['Управление системой', 'Control of the system'],
  'capability.systemControl.description': [
    'Кеши, резервные копии, OTA и сервисы. Выполняется сразу, без отдельного допуска.',
    'Caches, backups, OTA and services. Done at once, without an approval.',
  ],
  'capability.securityManage.label': ['Администраторы и права', 'Administrators and rights'],
  'capability.securityManage.description': [
    'Управление административными аккаунтами и доступом. Каждое изменение — только с одноразовым допуском.',
    'Manages administrators’ accounts and access. Every change needs a one-time approval.',
  ],
  'capability.criticalExecute.label': ['Критические операции', 'Critical operations'],
  'capability.criticalExecute.description': [
    'Удаления, ручная сверка расчётов и глобальные настройки. Удаление данных людей, деньги и восстановление базы — только с одноразовым допуском, остальное выполняется сразу.',
    'Deletions, settlements checked by hand and global settings. Deleting people’s data, money and restoring the database need a one-time approval, the rest is done at once.',
  ],
  'capability.superadminFull.label': ['Полный MCP-суперадмин', 'Full MCP super administrator'],
  'capability.superadminFull.description': [
    'Все разрешённые возможности приложения.',
    'Everything that the application permits.',
  ],
  'capability.unknownDescription': [
    'Возможность объявлена сервером; проверьте её идентификатор.',
    'Declared by the service; check its identifier.',
  ],

  'profile.diagnostics.label': ['Диагностика', 'Diagnostics'],
  'profile.diagnostics.description': [
    'Только безопасное наблюдение за состоянием.',
    'Only safe observation of the state.',
  ],
  'profile.operator.label': ['Оператор', 'Operator'],
  'profile.operator.description': [
    'Чтение и обычные рабочие действия.',
    'Reading, and the usual actions of everyday work.',
  ],
  'profile.administrator.label': ['Администратор', 'Administrator'],
  'profile.administrator.description': [
    'Рабочие действия и управление сервисами.',
    'Everyday work and control of the services.',
  ],
  'profile.superadmin.label': ['Суперадминистратор', 'Super administrator'],
  'profile.superadmin.description': [
    'Полный критический доступ с усиленным подтверждением.',
    'Full critical access, with a stronger confirmation.',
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
