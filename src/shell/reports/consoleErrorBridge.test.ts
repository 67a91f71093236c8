import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ReportContext } from '@/server/reports/errorReporter'
import { installConsoleErrorBridge } from './consoleErrorBridge'

const MINUTE = 60_000

const log = vi.hoisted(() => vi.fn<(message: string, level: string, context: ReportContext) => void>())
vi.mock('@/server/reports/errorReporter', () => ({ errorReporter: { logMessage: log } }))

const written = vi.fn()
/** Every report so far: what it says, and how often that came up. */
const reports = () => log.mock.calls.map(([message, , context]) => [message, context.repeatCount])
const write = (count: number, message = (n: number) => `broken part ${'abcdefghijklmnopqrstuvwxyz'[n]}`) => {
  for (let n = 0; n < count; n++) console.error(message(n))
}

beforeEach(() => {
  vi.useFakeTimers()
  log.mockReset()
  vi.spyOn(console, 'error').mockImplementation(written.mockReset())
  installConsoleErrorBridge()
})
afterEach(() => vi.useRealTimers())

it('reports a new message at once, and how often it came back when the page is left', () => {
  write(50, () => 'broken')
  expect(log.mock.calls).toEqual([
    [
      'broken',
      'warning',
      { source: 'frontend', category: 'ConsoleError', bridged: true, repeatCount: 1, sessionSent: 1 },
    ],
  ])
  window.dispatchEvent(new Event('pagehide'))
  expect(reports()).toEqual([
    ['broken', 1],
    ['broken', 49],
  ])
  expect(written).toHaveBeenCalledTimes(50)
})

it('reports ten new messages at once, then two a minute, new ones first', () => {
  write(12)
  write(12)
  expect(reports()).toHaveLength(10)
  vi.advanceTimersByTime(MINUTE)
  expect(reports().slice(10)).toEqual([
    ['broken part k', 2],
    ['broken part l', 2],
  ])
  vi.advanceTimersByTime(MINUTE)
  expect(reports().slice(12)).toEqual([
    ['broken part a', 1],
    ['broken part b', 1],
  ])
})

it('falls silent after twenty reports, for the rest of the hour', () => {
  write(26)
  vi.advanceTimersByTime(59 * MINUTE)
  expect(log).toHaveBeenCalledTimes(20)
  expect(log.mock.lastCall).toMatchObject([
    'Мост console.error замолчал: исчерпан предел отчётов за сеанс',
    'warning',
    { repeatCount: 7, silencedDistinct: 7, sessionSent: 20 },
  ])
  write(1)
  expect(log).toHaveBeenCalledTimes(20)
  vi.advanceTimersByTime(MINUTE)
  write(1)
  expect(reports().slice(20)).toEqual([['broken part a', 1]])
})

it.each([
  ['an address', 'GET https://a.example/x?id=1 failed', 'GET http://b.example failed', true],
  ['a call', 'call_17_ab0 lost', 'call_9_ff lost', true],
  ['an id', 'no 6f1c1a52-0c4e-4b7e-9d3b-1f2e3d4c5b6a', 'no a1b2c3d4e5f60718', true],
  ['a large number', 'took 1500 ms', 'took 900 ms', true],
  ['a small number', 'timeout 25', 'timeout 30', false],
])('takes messages that differ in %s for alike: %s, %s', (_, first, second, alike) => {
  console.error(first)
  console.error(second)
  expect(log).toHaveBeenCalledTimes(alike ? 1 : 2)
})

it('tells what was written, but neither secrets nor where in the network somebody is', () => {
  const circle = {
    get round(): unknown {
      return circle
    },
  }
  console.error(
    'connect to',
    { host: '10.0.0.5', tokens: ['4711', '4711'] },
    undefined,
    new Error('port 8080 failed at fe80:0:1::5'),
    circle,
  )
  expect(reports()).toEqual([
    [
      'connect to {"host":"<ip>","tokens":"***"} port <port> failed at <ip> [объект, который не удалось разобрать]',
      1,
    ],
  ])
})

it('reports neither what is expected nor what reporting itself writes, and survives its failure', () => {
  console.error('Script error.')
  expect(log).not.toHaveBeenCalled()
  log.mockImplementationOnce(() => {
    console.error('own')
    throw new Error('no reports today')
  })
  console.error('broken')
  expect(written).toHaveBeenCalledTimes(3)
  vi.advanceTimersByTime(MINUTE)
  expect(reports()).toEqual([
    ['broken', 1],
    ['broken', 1],
  ])
})
