import { expect, it } from 'vitest'
import { FullDiagnostic, ServerStatus } from './diagnosticReplies'
import { uptimeText } from './uptimeText'

const timestamp = '2026-12-25T07:00:00.000Z'
const status = (fields: object) =>
  ServerStatus.read({ data: { status: 'ok', uptime: 1, timestamp, ...fields } }).data

it('takes the service at its word only where it is known', () => {
  expect(
    ['HEALTHY', 'warning', 'failed', 'degraded', undefined].map(word => status({ status: word }).status),
  ).toEqual(['healthy', 'warning', 'unhealthy', 'unknown', 'unknown'])
})

it('shows the first of very many problems', () => {
  const issues = Array.from({ length: 60 }, (_, index) => (index < 5 ? ' ' : ` Проблема ${index} `))
  expect(status({ issues }).issues).toEqual(issues.slice(5, 55).map(issue => issue.trim()))
})

it.each([-1, true, '', null])('doesn’t take %j for a running time', uptime =>
  expect(() => status({ uptime })).toThrow('DIAGNOSTIC_STATUS_INVALID: data.uptime'),
)

it('refuses a check without a name, unless nobody would see it', () => {
  const reply = (many: number) => {
    const checks = [...Array(many).fill({ name: 'Network', status: 'ok' }), { name: ' ' }]
    return () => FullDiagnostic.read({ data: { timestamp, checks } }).data.checks.length
  }
  expect(reply(100)()).toBe(100)
  expect(reply(2)).toThrow('DIAGNOSTIC_CHECKS_INVALID: data.checks.2.name')
})

it.each([
  [0, '0 с'],
  [59.9, '59 с'],
  [3600, '1 ч'],
  [90_061, '1 д 1 ч 1 мин'],
  [86_465, '1 д 1 мин 5 с'],
])('tells %d seconds in the largest units', (seconds, text) => expect(uptimeText(seconds)).toBe(text))
