import { expect, it } from 'vitest'
import { createLogPages } from './createLogPages'

const { signal } = new AbortController()

/** A log of so many lines, the newest first, which grows with every look at it. */
function readGrowing(many: number, growth: number) {
  const log = Array.from({ length: many }, (_, index) => many - index)
  return createLogPages(async offset => {
    log.unshift(...Array.from({ length: growth }, (_, index) => log[0]! + growth - index))
    const pagination = { offset, total: log.length, truncated: false }
    return { logs: log.slice(offset, offset + 50), pagination }
  })
}

it.each([0, 1, 30])('leaves out no line while %d come in with every look', async growth => {
  const { fetch } = readGrowing(120, growth)
  const lines = new Set<unknown>()
  let pages = 1
  for (let page = 1; page <= pages && page < 20; page++) {
    const { logs, total } = await fetch(page, signal)
    logs.forEach(line => lines.add(line))
    pages = Math.ceil(total / 50)
  }
  expect(lines.size).toBe(120 + growth)
})

it('shows the newest again whenever reading begins anew', async () => {
  const { fetch, restart } = readGrowing(120, 5)
  await fetch(1, signal)
  const second = await fetch(2, signal)
  expect(second.logs[0]).toBe(80)
  restart()
  expect((await fetch(2, signal)).logs[0]).toBe(90)
})
