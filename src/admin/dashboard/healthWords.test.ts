/*
 * Runs single health checks through healthValueText and healthDetailText and compares both answers
 * with the exact Russian wording. The cases go through the branches of the two functions: shares,
 * seconds, minutes, the up or down of Redis, a failure, and a missing reading with a note.
 */
import { expect, it } from 'vitest'
import type { HealthCheck } from './dashboardContract'
import { healthDetailText, healthValueText } from './healthWords'

/**
 * With everything null, a case names just the fields it is about. "as const" keeps the level a
 * literal, as the type HealthCheck wants it.
 */
const unmeasured = { level: 'ok', value: null, warning: null, critical: null, note: null } as const

// 0.0123 times 100 is 1.23, shown with one digit as 1,2. For Telegram, 150,000 ms are 2.5 minutes,
// and Math.round makes that 3. The slow response is critical and has a critical limit, so that
// limit is named instead of the warning. Redis has no warning here, which leaves the detail empty.
// For memory the note wins over the threshold of 0.8.
it.each<[Partial<HealthCheck> & Pick<HealthCheck, 'key'>, value: string, detail: string]>([
  [{ key: 'http_errors', value: 0.0123, warning: 0.02 }, '1,2%', 'Порог внимания: 2,0%'],
  [
    { key: 'http_latency', value: 3.5, warning: 1, critical: 3, level: 'critical' },
    '3,50 с',
    'Порог сбоя: 3,00 с',
  ],
  [
    { key: 'telegram', value: 150_000, warning: 600_000 },
    'подтверждена 3 мин назад',
    'Порог внимания: 10 мин',
  ],
  [{ key: 'redis', value: 0, level: 'critical' }, 'недоступен', ''],
  [{ key: 'redis', value: 1 }, 'работает', ''],
  [{ key: 'memory', warning: 0.8, note: 'low_traffic' }, 'нет данных', 'Мало запросов для оценки'],
])('says what %o means', (measured, value, detail) => {
  // The case is spread last, so that its fields replace the nulls.
  const check = { ...unmeasured, ...measured }
  expect([healthValueText(check), healthDetailText(check)]).toEqual([value, detail])
})
