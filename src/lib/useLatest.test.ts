import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { endEveryRun, useLatest } from './useLatest'

it('lets only the newest run count', () => {
  const loading = useLatest()
  const first = loading.start()
  const second = loading.start()
  expect([first.current, first.signal.aborted, second.current]).toEqual([false, true, true])
})

it('ends the last run when the screen is left, and starts no living one afterwards', () => {
  const screen = effectScope()
  const loading = screen.run(() => useLatest())!
  const run = loading.start()
  screen.stop()
  expect([run.current, loading.start().current]).toEqual([false, false])
})

it('ends the runs of all screens when the sign-in changes', () => {
  const [friends, chats] = [useLatest(), useLatest()]
  const runs = [friends.start(), chats.start()]
  endEveryRun()
  expect(runs.map(run => run.current)).toEqual([false, false])
  expect(friends.start().current).toBe(true)
})

it('lets the sign-in itself go on when the sign-in changes', () => {
  const run = useLatest({ changesSignIn: true }).start()
  endEveryRun()
  expect(run.current).toBe(true)
})
