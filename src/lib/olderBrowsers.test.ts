import { expect, it } from 'vitest'

it('tells older browsers why something has ended', async () => {
  for (const name of ['reason', 'throwIfAborted']) Reflect.deleteProperty(AbortSignal.prototype, name)
  await import('./olderBrowsers')

  const [ended, replaced] = [new AbortController(), new AbortController()]
  const heard: unknown[] = []
  replaced.signal.addEventListener('abort', () => heard.push(replaced.signal.reason))
  expect(() => ended.signal.throwIfAborted()).not.toThrow()
  ended.abort()
  replaced.abort('replaced')
  replaced.abort('again')
  expect(() => ended.signal.throwIfAborted()).toThrow(expect.objectContaining({ name: 'AbortError' }))
  expect(heard).toEqual(['replaced'])
  expect(replaced.signal.reason).toBe('replaced')
})
