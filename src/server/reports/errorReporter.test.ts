import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { errorReporter, reportUncaughtErrors, type ErrorReport } from './errorReporter'

const KEY = 'kivrel:error-reports:queue'
const DAY = 24 * 60 * 60_000

/** What the service says to each report in turn; without an entry it takes the report. */
let answers: (number | Promise<number>)[]
let sent: ErrorReport[]

const fetch = vi.fn(async (_: string, { body }: RequestInit) => {
  sent.push(JSON.parse(body as string) as ErrorReport)
  const status = (await answers.shift()) ?? 200
  if (!status) throw new TypeError('Failed to fetch')
  return new Response(null, { status })
})

beforeEach(() => {
  answers = []
  sent = []
  vi.stubGlobal('fetch', fetch)
})
afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

const report = (message: string) => ({ message }) as ErrorReport
const messages = () => sent.map(({ message }) => message)
const waiting = () =>
  (JSON.parse(localStorage.getItem(KEY) ?? '[]') as { body: ErrorReport }[]).map(({ body }) => body.message)

/** Leaves reports as an earlier visit did. */
function leave(ages: Record<string, number>) {
  const entries = Object.entries(ages).map(([message, age]) => ({
    id: message,
    body: report(message),
    createdAt: Date.now() - age,
  }))
  localStorage.setItem(KEY, JSON.stringify(entries))
}

describe('delivery', () => {
  it.each([
    [200, { delivered: true, queued: false }],
    [400, { delivered: false, queued: false }],
    [408, { delivered: false, queued: true }],
    [429, { delivered: false, queued: true }],
    [503, { delivered: false, queued: true }],
    [0, { delivered: false, queued: true }],
  ])('after the answer %i', async (status, outcome) => {
    leave({ earlier: DAY })
    answers = [status]
    expect(await errorReporter.submitReportBody(report('new'))).toEqual(outcome)
    expect(waiting()).toEqual(outcome.queued ? ['earlier', 'new'] : [])
    expect(messages()).toEqual(outcome.queued ? ['new'] : ['new', 'earlier'])
  })

  it('keeps the newest 30 reports', async () => {
    for (let i = 1; i <= 31; i++) {
      answers = [503]
      await errorReporter.submitReportBody(report(`${i}`))
    }
    expect(waiting()).toEqual(Array.from({ length: 30 }, (_, i) => `${i + 2}`))
  })

  it('ends with the first report that must wait, and never sends one older than 14 days', async () => {
    leave({ outdated: 14 * DAY + 1, first: 13 * DAY, refused: 3, busy: 2, last: 1 })
    answers = [200, 400, 429]
    expect(await errorReporter.flushQueuedReports()).toEqual({ delivered: 1, dropped: 2, remaining: 2 })
    expect(messages()).toEqual(['first', 'refused', 'busy'])
    expect(waiting()).toEqual(['busy', 'last'])
  })

  it('sends each report once and loses none that comes meanwhile', async () => {
    leave({ first: 2, second: 1 })
    let answer = (_: number) => {}
    answers = [new Promise(resolve => (answer = resolve)), 503]
    const flushes = [errorReporter.flushQueuedReports(), errorReporter.flushQueuedReports()]
    await vi.waitFor(() => expect(messages()).toEqual(['first']))
    await errorReporter.submitReportBody(report('meanwhile'))
    answer(200)
    await Promise.all(flushes)
    expect(messages()).toEqual(['first', 'meanwhile', 'second', 'meanwhile'])
    expect(waiting()).toEqual([])
  })

  it('sends nothing that the storage would give again and again', async () => {
    leave({ first: 2, second: 1 })
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('denied', 'SecurityError')
    })
    await errorReporter.flushQueuedReports()
    expect(messages()).toEqual([])
  })
})

describe('reports', () => {
  it('tells an error with its place and person', async () => {
    localStorage.setItem('user', '{"id":"anna"}')
    history.replaceState(null, '', '/map')
    const error = new Error('broken')
    errorReporter.logError(error, { category: 'Map', zoom: 3 })
    expect(sent[0]).toEqual({
      level: 'error',
      message: 'broken',
      stack: error.stack,
      source: 'frontend',
      category: 'Map',
      url: `${location.origin}/map`,
      user_agent: navigator.userAgent,
      extra_data: {
        category: 'Map',
        zoom: 3,
        client_version: '1.3.367',
        timestamp: expect.stringMatching(/^\d{4}-.+Z$/),
      },
      user_id: 'anna',
    })
  })

  it('takes a known harmless condition for a warning', () => {
    errorReporter.logError(new Error('Script error.'))
    expect(sent[0]).toMatchObject({
      level: 'warn',
      category: 'unknown',
      extra_data: { expectedCondition: 'ошибка стороннего скрипта без подробностей от браузера' },
    })
  })

  it('counts repeated messages and shows warnings in the console', () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue()
    errorReporter.logMessage('once', 'info', { repeatCount: 1 })
    errorReporter.logMessage('often', 'warning', { repeatCount: 3 })
    expect(sent.map(({ repeat_count, extra_data }) => [repeat_count, 'repeatCount' in extra_data])).toEqual([
      [undefined, false],
      [3, false],
    ])
    expect(warn.mock.calls).toEqual([['often', { repeatCount: 3 }]])
    expect(fetch.mock.lastCall?.[1].keepalive).toBe(true)
  })

  it('tells the console what can not be reported', async () => {
    const error = vi.spyOn(console, 'error').mockReturnValue()
    const circle: Record<string, unknown> = {}
    circle.round = circle
    errorReporter.logError(new Error('broken'), { circle })
    await vi.waitFor(() => expect(error).toHaveBeenCalledOnce())
    expect([sent, waiting()]).toEqual([[], []])
  })

  it('leaves secrets out, also of what waits', async () => {
    history.replaceState(null, '', '/reset-password?code=4711#letter')
    answers = [503]
    errorReporter.logError(
      new Error('GET https://kivrel.example/chat?draft=4711 failed, refreshToken=4711, {"password":"47 11'),
      {
        category: 'UnhandledRejection',
        reason: {
          status: 401,
          config: {
            headers: { Authorization: 'Bearer 4711' },
            data: String.raw`{"email":"a@b","newPassword":"47,11\"47'11"}`,
          },
          said: 'no more eyJhbGciOi.4711.4711 in Authorization: Bearer 4711',
        },
      },
    )
    await vi.waitFor(() => expect(waiting()).toHaveLength(1))
    expect(sent[0]).toMatchObject({
      message: 'GET https://kivrel.example/chat failed, refreshToken=***, {"password":***',
      url: `${location.origin}/reset-password`,
      extra_data: {
        reason: {
          status: 401,
          config: { headers: { Authorization: '***' }, data: '{"email":"a@b","newPassword":***"}' },
          said: 'no more *** in Authorization: ***',
        },
      },
    })
    expect(JSON.stringify(sent) + localStorage.getItem(KEY)).not.toMatch(/47.?11/)
  })
})

it('reports what nobody has caught', () => {
  reportUncaughtErrors()
  const place = { filename: 'https://kivrel.example/a.js', lineno: 3, colno: 7 }
  const rejection = (reason: unknown) => Object.assign(new Event('unhandledrejection'), { reason })
  window.dispatchEvent(new ErrorEvent('error', { ...place, error: new TypeError('caught by nobody') }))
  window.dispatchEvent(new ErrorEvent('error', { ...place, message: 'only words' }))
  window.dispatchEvent(new ErrorEvent('error', place))
  const message = 'ResizeObserver loop completed with undelivered notifications.'
  window.dispatchEvent(new ErrorEvent('error', { ...place, message }))
  window.dispatchEvent(rejection({ message: 'from another frame', stack: 'there' }))
  window.dispatchEvent(rejection('plain words'))

  expect(sent.map(({ message, category, extra_data }) => [message, category, extra_data])).toMatchObject([
    ['caught by nobody', 'GlobalError', place],
    ['only words', 'GlobalError', place],
    ['from another frame', 'UnhandledRejection', {}],
    ['plain words', 'UnhandledRejection', { reason: 'plain words' }],
  ])
})
