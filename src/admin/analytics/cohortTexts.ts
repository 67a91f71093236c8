import { defineTexts } from '@/lib/texts'

export default defineTexts('adminAnalytics.cohort', {
  eyebrow: ['Привлечение', 'Acquisition'],
  title: ['Результат кампании', 'Campaign results'],
  intro: [
    'Регистрации и действия аккаунтов с точными UTM, сохранёнными при регистрации.',
    'Registrations and account actions with exact UTM values saved at registration.',
  ],
  source: ['Источник · utm_source', 'Source · utm_source'],
  medium: ['Канал · utm_medium', 'Medium · utm_medium'],
  campaign: ['Кампания · utm_campaign', 'Campaign · utm_campaign'],
  since: ['Начало отбора, UTC', 'Start of registration range, UTC'],
  dateHint: [
    'Укажите дату и время с Z; начало должно быть в пределах последних 365 дней.',
    'Enter a date and time ending in Z, within the past 365 days.',
  ],
  submit: ['Получить отчёт', 'Get report'],
  loading: ['Получаем точный срез…', 'Loading the exact snapshot…'],
  range: ['Регистрации с', 'Registrations from'],
  initial: [
    'Заполните четыре поля. Без запроса результат кампании не определён.',
    'Complete all four fields. Campaign results are unknown until a report is requested.',
  ],
  invalidFilters: [
    'Проверьте все UTM и начало отбора в UTC. Пробелы по краям значений не допускаются.',
    'Check all UTM values and the UTC start. Leading or trailing whitespace is not allowed.',
  ],
  unavailable: [
    'Сервер не вернул точную когорту. Результат кампании не подтверждён.',
    'The server did not return the exact cohort. Campaign results are unverified.',
  ],
  invalidResponse: [
    'Не удалось подтвердить фильтры или показатели ответа. Результат кампании не подтверждён.',
    'The response filters or counts could not be validated. Campaign results are unverified.',
  ],
  empty: [
    'В этом срезе нет сохранившихся регистраций с указанными UTM.',
    'No retained registrations have these UTM values in this snapshot.',
  ],
  stale: [
    'Срез старше пяти минут. Для нового среза получите отчёт снова.',
    'This snapshot is more than five minutes old. Request the report again for a new snapshot.',
  ],
  note: [
    'Счётчики показывают аккаунты, а не количество действий. Удалённые аккаунты и действия не входят. Подтверждение email, отметка готовности и статус принятия читаются на момент среза. Установки, клики и фактически оказанная помощь здесь не измеряются.',
    'Counts represent accounts, not the number of actions. Deleted accounts and actions are excluded. Email verification, the availability flag and acceptance status are read at the snapshot time. Installs, clicks and actual help delivered are not measured here.',
  ],
  registeredAccounts: ['Зарегистрировались', 'Registered accounts'],
  emailVerifiedNow: ['Email подтверждён сейчас', 'Email verified now'],
  markedAvailableToHelpNow: ['Отметили готовность помогать', 'Marked available to help'],
  accountsWithCreatedRequest: ['Создали хотя бы одну заявку', 'Created at least one request'],
  accountsWithCreatedResponse: ['Создали хотя бы один отклик', 'Created at least one response'],
  accountsWithResponseCurrentlyAccepted: [
    'Имеют принятый сейчас отклик',
    'Have a response currently accepted',
  ],
})
